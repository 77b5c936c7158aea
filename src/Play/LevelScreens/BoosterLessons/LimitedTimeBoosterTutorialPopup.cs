/*
 * Builds the popup in its constructor, fills it with one picture and one time per booster in
 * Initialize, and lets the pictures fly away after a tap. Construct must come before Initialize,
 * which already uses the services. The children of _boosters stand in the order of
 * SortedBoosterTypeList, and both Appear and FlyAndClose find a picture by that index. Close comes
 * after the last flight, and LimitedTimeBoosters waits for it before it starts the free time.
 */
using Levels;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Boosters;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>
/// Times belongs to the list of types by index. It may be shorter, and a booster without a time
/// above zero is shown without one.
/// </summary>
public sealed record LimitedTimeBoostersTutorialViewData(List<BoosterType> SortedBoosterTypeList)
{
    /// <summary>The unlimited time of each booster.</summary>
    public List<TimeSpan> Times { get; init; } = [];
}

/// <summary>Shows the boosters that are free from now on for a while. With a tap they fly to their buttons.</summary>
public sealed class LimitedTimeBoosterTutorialPopup : PopupViewBase, IPopupDataInitializable<LimitedTimeBoostersTutorialViewData>
{
    public const string Address = "Popups/LimitedTimeBoosterTutorial";
    private const float MostSize = 460, Together = 940, ButtonAppearAnimationDelay = 0.25f,
        FlyButtonAnimationDelay = 0.12f, FlightSeconds = 0.5f, StraightLimitShareOfScreen = 0.1f;

    /// <summary>The free time of each booster is shown right below it, above the hole.</summary>
    private const float FeetAt = -50, TimeAt = FeetAt - 62, Ground = -330, Middle = 170;

    private readonly SceneObject _times = Group(0, 0), _boosters = Group(0, 0);
    private readonly ScenarioBase fadeoutOverlayScenario;
    /// <summary>
    /// Empty until Initialize, so that the methods that go through the list find nothing instead of
    /// failing on null.
    /// </summary>
    private LimitedTimeBoostersTutorialViewData _popupData = new([]);
    private IBoosterButtonPositionService _places = null!;
    private IBoosterInventoryService _inventory = null!;
    private ILevelRecoveryModeStateProvider _recovery = null!;
    private bool isClicked;

    [Template(Address)]
    public LimitedTimeBoosterTutorialPopup()
    {
        SceneObject sky, light, title, goOn;
        Screen(
            sky = TreasureSky(),
            light = Group(
                0, 0, Burst(1800).At(0, Middle), HolePicture(980, 300).At(0, Ground),
                Glow(1000).At(0, Middle), Twinkles(1000, 700).At(0, Middle))
                .At(0, 0),
            title = FeastTitle("Free for a while!").Whole,
            _times.At(0, TimeAt),
            _boosters.At(0, FeetAt),
            Pressable(Glass().Add(goOn = Button("Continue", OnClick).Bottom(FeastButton).SceneObject), "anywhere", OnClick).SceneObject)
            .With(this);
        // The boosters come between the title and their times. The button is last, but a tap
        // anywhere is taken by the glass as well.
        _showScenario = [Hide(goOn, _times), Meanwhile(Emerge(SceneObject, seconds: 0.3f)), Pop(title), Call(Appear), Pop(_times), Pop(goOn)];
        // Leaves out _boosters, which must stay visible for their flight.
        fadeoutOverlayScenario = [Hide(light, title, goOn, _times), Fade(sky, 0)];
    }

    [Inject]
    public void Construct(IBoosterButtonPositionService places, IBoosterInventoryService inventory, ILevelRecoveryModeStateProvider recovery) =>
        (_places, _inventory, _recovery) = (places, inventory, recovery);

    /// <summary>
    /// Two boosters get the full size of 460, since 940 / 2 is more, and their centres lie at -240
    /// and 240.
    /// </summary>
    [Sample("limitedTimeBoosters")]
    public static LimitedTimeBoostersTutorialViewData Two() =>
        new([BoosterType.TimeFreeze, BoosterType.Magnet]) { Times = [TimeSpan.FromMinutes(30), TimeSpan.FromMinutes(15)] };

    public void Initialize(LimitedTimeBoostersTutorialViewData data)
    {
        _popupData = data;
        var count = data.SortedBoosterTypeList.Count;
        // Up to two boosters keep the full size, and more of them share the width: three are about
        // 313 wide each. An empty list divides by a float zero, which gives infinity, so the size
        // is 460 and the loop below doesn't run.
        var size = MathF.Min(MostSize, Together / count);
        foreach (var (i, type) in data.SortedBoosterTypeList.Index())
        {
            // Centres the row around zero with gaps of 20. For three boosters the factors are -1,
            // 0 and 1.
            var x = (i - (count - 1) / 2f) * (size + 20);
            var picture = Icon(BoosterToStringMapper.AsString(type), size).At(0, 0).SceneObject;
            // The phase grows with the index, so that neighbours don't float in step.
            picture.Add(new Floating(height: 9, seconds: 2.8f, phase: 0.3f * i));
            // Raised by half its size, so the lower edge lies on the line of the group, whatever
            // the size is.
            var booster = Group(size, size, picture).At(x, size / 2);
            // Invisible until Appear pops it, or it would already be seen while the screen
            // emerges.
            Placing.RectOf(booster).MotionAlpha = 0;
            _boosters.Add(booster);
            if (i < data.Times.Count && data.Times[i] > TimeSpan.Zero)
                _times.Add(TimeOf(data.Times[i]).At(x, 0));
        }
        SignalBus.Get<LimitedTimeBoosterPopupOpenedSignal>().Invoke(new(GetRewardsNameInPopup(), data.SortedBoosterTypeList.Count));
        // An interrupted level must keep the time, so it begins now. Otherwise it begins when the booster has flown to its button.
        if (_recovery.LevelRecoveryModeIsActive)
            data.SortedBoosterTypeList.ForEach(type => _inventory.GetBoosterHandler(type).ShowLimitedTimeTutorial());
    }

    public void OnClick()
    {
        // The button and the glass behind it lead here, and a second tap must not start the
        // flights again.
        if (!isClicked)
            FlyAndClose().Forget();
        isClicked = true;
    }

    private static SceneObject TimeOf(TimeSpan time)
    {
        var words = Hugging(Label("", Number.At(76), 0), 240);
        // Rounded up to whole minutes, so 29 minutes and 10 seconds count as 30, and a last part
        // of a minute never reads as zero.
        words.SetNonLocalizedText(new DurationFormatterFromMinute(shouldRoundDownMinutes: false).Format((int)Math.Ceiling(time.TotalMinutes)));
        return Row(10, Icon("clock", 74), words);
    }

    private string GetRewardsNameInPopup() => string.Join(", ", _popupData.SortedBoosterTypeList);

    /// <summary>The parts appear one after the other.</summary>
    private async Task Appear()
    {
        // The pops aren't awaited and may overlap: three boosters start at 0, 0.25 and 0.5
        // seconds.
        for (var i = 0; i < _popupData.SortedBoosterTypeList.Count; i++)
        {
            ScenarioBase appears = [Pop(_boosters.Child(i))];
            appears.ExecuteSafe();
            await Nelvora.Engine.Hosting.Wait.Seconds(ButtonAppearAnimationDelay, Token);
        }
    }

    private async Task FlyAndClose()
    {
        fadeoutOverlayScenario.ExecuteSafe();
        // Each flight starts 0.12 seconds after the one before and takes half a second, so with
        // three boosters the last lands after about 0.74 seconds. The fading runs meanwhile and
        // isn't waited for.
        await Tasks.All(_popupData.SortedBoosterTypeList.Select((type, i) => Fly(type, _boosters.Child(i), FlyButtonAnimationDelay * i)));
        SignalBus.Get<LimitedTimeBoosterPopupClickedSignal>().Invoke(new(GetRewardsNameInPopup()));
        Close();
    }

    private async Task Fly(BoosterType type, SceneObject button, float delay)
    {
        await Nelvora.Engine.Hosting.Wait.Seconds(delay);
        // Shrinks during the flight. Only the movement is awaited, and both take the same time.
        _ = button.Transform.ScaleTo(0.45f, FlightSeconds);
        // The button's position is read after the delay, so it is the one that holds when this
        // flight begins.
        await WayTo(_places.GetBoosterButtonPosition(type), button.Transform);
        button.Active = false;
        SignalBus.Get<PlayBoosterButtonTimerTutorialAnimationSignal>().Invoke(type);
    }

    /// <summary>Straight down to a button that is nearly below, and in a curve to the others.</summary>
    private Movement WayTo(Vector3 end, Transform button)
    {
        var start = button.Position;
        return ShouldBeBezierCurveStraight(end, start)
            ? button.To(end, FlightSeconds).Ease(Ease.InOutCubic)
            : button.Along(MotionPath.CatmullRom(start, ((start + end) / 2) with { X = end.X }, end), FlightSeconds).Ease(Ease.InOutCubic);
    }

    /// <summary>
    /// Only the sideways distance counts, however far down the button is. The limit is taken from
    /// the corners of this view, so it grows and shrinks with them.
    /// </summary>
    private bool ShouldBeBezierCurveStraight(Vector3 target, Vector3 initial) =>
        MathF.Abs(target.X - initial.X) < StraightLimitShareOfScreen * CollectibleAnimationManager.GetWorldCorners(Placing.RectOf(SceneObject)).X;
}
