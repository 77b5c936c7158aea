using System.Numerics;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Boosters;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

public sealed record LimitedTimeBoostersTutorialViewData(List<BoosterType> SortedBoosterTypeList);

/// <summary>Shows the boosters that are free from now on for a while. With a tap they fly to their buttons.</summary>
public sealed class LimitedTimeBoosterTutorialPopup : PopupViewBase, IPopupDataInitializable<LimitedTimeBoostersTutorialViewData>
{
    public const string Address = "Popups/LimitedTimeBoosterTutorial";
    private const float Size = 270, ButtonAppearAnimationDelay = 0.25f, FlyButtonAnimationDelay = 0.12f, FlightSeconds = 0.5f, StraightLimitShareOfScreen = 0.1f;

    private readonly SceneObject _row;
    private readonly ScenarioBase fadeoutOverlayScenario;
    private LimitedTimeBoostersTutorialViewData _popupData = new([]);
    private IBoosterButtonPositionService? _places;
    private bool isClicked;

    [Template(Address)]
    public LimitedTimeBoosterTutorialPopup()
    {
        SceneObject shade, glow, title, goOn;
        Screen(
            shade = Shade().SceneObject,
            glow = Glow(1200).At(0, 60).SceneObject,
            title = Ribbon("Free for a while!", 900).At(0, 360).Whole,
            _row = Row(36).At(0, 40),
            Pressable(Glass().Add(goOn = TapHint("Tap to go on").At(0, -240).Whole), "anywhere", OnClick).SceneObject)
            .With(this);
        _showScenario = [Hide(goOn), Meanwhile(Fade(shade, 0.72f, from: 0)), Meanwhile(Fade(glow, 1, from: 0)), Pop(title), Call(Appear), Fade(goOn, 1)];
        fadeoutOverlayScenario = [Hide(glow, title, goOn), Fade(shade, 0)];
    }

    [Inject]
    public void Construct(IBoosterButtonPositionService? places = null) => _places = places;

    [Sample("limitedTimeBoosters")]
    public static LimitedTimeBoostersTutorialViewData Two() => new([BoosterType.TimeFreeze, BoosterType.Magnet]);

    public void Initialize(LimitedTimeBoostersTutorialViewData data)
    {
        _popupData = data;
        foreach (var type in data.SortedBoosterTypeList)
        {
            var button = Card(Violet, Size, Size, Icon(BoosterToStringMapper.AsString(type), 190).At(0, 0), Icon("clock", 104).Corner(Vector2.One, -24, -26));
            Placing.RectOf(button).MotionAlpha = 0;
            _row.Add(button);
        }
        SignalBus.Get<LimitedTimeBoosterPopupOpenedSignal>().Invoke(new(GetRewardsNameInPopup(), data.SortedBoosterTypeList.Count));
    }

    public void OnClick()
    {
        if (!isClicked)
            FlyAndClose().Forget();
        isClicked = true;
    }

    private string GetRewardsNameInPopup() => string.Join(", ", _popupData.SortedBoosterTypeList);

    /// <summary>One after the other.</summary>
    private async Task Appear()
    {
        for (var i = 0; i < _popupData.SortedBoosterTypeList.Count; i++)
        {
            ScenarioBase appears = [Pop(_row.Child(i))];
            appears.ExecuteSafe();
            await Nelvora.Engine.Hosting.Wait.Seconds(ButtonAppearAnimationDelay, Token);
        }
    }

    private async Task FlyAndClose()
    {
        fadeoutOverlayScenario.ExecuteSafe();
        await Tasks.All(_popupData.SortedBoosterTypeList.Select((type, i) => Fly(type, _row.Child(i), FlyButtonAnimationDelay * i)));
        SignalBus.Get<LimitedTimeBoosterPopupClickedSignal>().Invoke(new(GetRewardsNameInPopup()));
        Close();
    }

    private async Task Fly(BoosterType type, SceneObject button, float delay)
    {
        await Nelvora.Engine.Hosting.Wait.Seconds(delay);
        if (_places != null)
        {
            _ = button.Transform.ScaleTo(0.8f, FlightSeconds);
            await WayTo(_places.GetBoosterButtonPosition(type), button.Transform);
        }
        button.Active = false;
        SignalBus.Get<PlayBoosterButtonTimerTutorialAnimationSignal>().Invoke(type);
    }

    /// <summary>Down to a button that lies nearly below, and in a bow to the others.</summary>
    private Movement WayTo(Vector3 end, Transform button)
    {
        var start = button.Position;
        return ShouldBeBezierCurveStraight(end, start)
            ? button.To(end, FlightSeconds).Ease(Ease.InOutCubic)
            : button.Along(MotionPath.CatmullRom(start, ((start + end) / 2) with { X = end.X }, end), FlightSeconds).Ease(Ease.InOutCubic);
    }

    private bool ShouldBeBezierCurveStraight(Vector3 target, Vector3 initial) =>
        MathF.Abs(target.X - initial.X) < StraightLimitShareOfScreen * CollectibleAnimationManager.GetWorldCorners(Placing.RectOf(SceneObject)).X;
}
