using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>The bank: one chest, or three of them for who has the premium pass. It springs open when the last step is done.</summary>
public sealed class NelvoPassBankAnimationController : Component
{
    public const float Width = 270, Height = 170;

    private readonly Chest _chest = Chest(150);
    private readonly Chest[] _premium = [Chest(96, new ChestPaint(Pink)), Chest(96, new ChestPaint(Pink)), Chest(128, new ChestPaint(Violet))];
    private readonly SceneObject _plainPart, _premiumPart;

    public NelvoPassBankAnimationController() => Group(Width, Height,
        _plainPart = Group(Width, Height, _chest.At(0, 0)),
        _premiumPart = Group(Width, Height, _premium[0].At(-80, 22), _premium[1].At(80, 22), _premium[2].At(0, -8)).Off()).With(this);

    public void Show(bool isPremium, bool isOpen)
    {
        (_plainPart.Active, _premiumPart.Active) = (!isPremium, isPremium);
        if (!isOpen)
            return;
        _chest.StandOpen();
        Array.ForEach(_premium, static chest => chest.StandOpen());
    }

    public void PlayChestOpenAnimation()
    {
        foreach (var chest in _plainPart.Active ? [_chest] : _premium)
            chest.Open().Forget();
    }
}
