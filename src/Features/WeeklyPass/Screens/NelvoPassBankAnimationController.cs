using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>The bank: a chest, and a more precious one for who has the premium pass. It springs open when the last step is done.</summary>
public sealed class NelvoPassBankAnimationController : Component
{
    public const float Width = 270, Height = 220;

    private readonly Chest _chest = Chest(190), _premium = Chest(190, new ChestPaint(Violet));

    public NelvoPassBankAnimationController() => Group(Width, Height, _chest.At(0, 0), _premium.At(0, 0).Off()).With(this);

    public void Show(bool isPremium, bool isOpen)
    {
        (_chest.SceneObject.Active, _premium.SceneObject.Active) = (!isPremium, isPremium);
        if (!isOpen)
            return;
        _chest.StandOpen();
        _premium.StandOpen();
    }

    public void PlayChestOpenAnimation() => (_chest.SceneObject.Active ? _chest : _premium).Open().Forget();
}
