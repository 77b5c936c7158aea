using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>The bank is a cart. With the premium pass, it is a more precious one. It opens when the last step is done.</summary>
public sealed class NelvoPassBankAnimationController : Component
{
    private const float Width = 320;

    private readonly Chest _chest = Cart(Width), _premium = Cart(Width, new ChestPaint(Violet));

    public NelvoPassBankAnimationController() => Group(Width, Width * 0.92f, _chest.At(0, 0), _premium.At(0, 0).Off()).With(this);

    public void Show(bool isPremium, bool isOpen)
    {
        _chest.SceneObject.Active = !isPremium;
        _premium.SceneObject.Active = isPremium;
        if (!isOpen)
            return;
        _chest.StandOpen();
        _premium.StandOpen();
    }

    public void PlayChestOpenAnimation() => (_chest.SceneObject.Active ? _chest : _premium).Open().Forget();
}
