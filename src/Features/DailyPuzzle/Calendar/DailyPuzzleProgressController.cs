/*
 * Draws the bar of won days with marks for its missions, and moves it when more days are won.
 * InitData has to come first: it stores the missions and settings that later calculations read,
 * and places the marks. UpdateData then compares the number of won days with the last one shown,
 * pulses the counter, moves the bar, and finally lets ShowProgress store the new number and tick
 * the marks. CalculateFillAmount turns a state into a share of the bar, while PlaceOf gives the
 * marks, and the prizes in DailyPuzzleRewardsContainer, their places along it.
 */
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

/// <summary>How many days were won, and how many there are to the next prize.</summary>
public sealed class DailyPuzzleProgressController : GameView, IDailyPuzzleProgressView
{
    /// <summary>
    /// PlaceOf spreads the missions over this width, measured from the middle: four of them end at
    /// -190, 0, 190 and 380, the last at the right end.
    /// </summary>
    public const float Width = 760;
    private const float StartImageSize = 56, MilestoneWidth = 110, FillSeconds = 15;
    /// <summary>
    /// The marks are made once and hidden when there are fewer missions. A fifth mission would take
    /// its part of the bar but get no mark.
    /// </summary>
    private const int MostMilestones = 4;

    private readonly CommonProgressBar _fill = ProgressBar(Width, 56, Green);
    private readonly LocalizedText _wonDays = Label("", Number, 90);
    private readonly ScenarioBase _counted;
    private readonly List<MilestoneProgressPoint> _milestones =
        [.. Enumerable.Range(0, MostMilestones).Select(static _ => new MilestoneProgressPoint())];
    private List<Mission> _missions = [];
    private DailyPuzzleVisualConfig _visuals = new();
    private IDailyPuzzleFtueDataProvider _firstSteps = null!;
    private ILogger _logger = null!;
    /// <summary>
    /// The number of won days last shown in full. UpdateData ignores a state that doesn't exceed
    /// it, unless it is a migrated one.
    /// </summary>
    private int _currentProgress;

    public DailyPuzzleProgressController()
    {
        Group(Width, 56, _fill.At(0, 0), FlyingTarget = Group(130, 130, Icon("puzzle", 130).At(0, 0), _wonDays.At(-6, -4)).Left(-32)).With(this);
        _milestones.ForEach(milestone => SceneObject.Add(milestone.SceneObject));
        // Needs FlyingTarget, which the group above assigns while it is being built.
        _counted = [Pulse(FlyingTarget, 1.3f)];
    }

    /// <summary>The target of the check marks of won days.</summary>
    public SceneObject FlyingTarget { get; }

    /// <summary>The end of a mission's part of the bar, from its middle.</summary>
    public static float PlaceOf(int index, int count) => ((index + 1) / (float)count - 0.5f) * Width;

    [Inject]
    public void Construct(ILogger logger, DailyPuzzleController puzzle, IDailyPuzzleFtueDataProvider firstSteps)
    {
        _firstSteps = firstSteps;
        _logger = logger;
        // Comes last, so that the fields are set even if the controller calls the view straight
        // away.
        puzzle.RegisterProgressBarView(this);
    }

    public void InitData(List<Mission>? milestones, DailyPuzzleProgressStateData data, DailyPuzzleVisualConfig config)
    {
        _missions = milestones ?? [];
        _visuals = config;
        // The days of an older version are counted before the player's eyes.
        if (data.IsMigrated && !_firstSteps.HasFtueBeenShown)
            data = data with { MissionIndex = 0, CurrentAmount = 0, DynamicDataPerEvent = [], Extension = null };
        foreach (var (i, milestone) in _milestones.Index())
        {
            milestone.SceneObject.Active = i < _missions.Count;
            if (i < _missions.Count)
                milestone.SetTargetProgress(_missions[i].TargetPoint, PlaceOf(i, _missions.Count));
        }
        _fill.SetRatio(CalculateFillAmount(data));
        // Comes after SetTargetProgress, since a mark compares this number with its own target.
        ShowProgress(data.DynamicDataPerEvent.Count);
    }

    public async Task UpdateData(DailyPuzzleProgressStateData data, bool animate, bool migrated)
    {
        var completed = data.DynamicDataPerEvent.Count;
        if (completed <= _currentProgress && !migrated)
            return;
        _wonDays.SetNonLocalizedText($"{completed}");
        _counted.ExecuteSafe();
        // The ticks wait for the bar: ShowProgress runs after this await.
        await UpdateProgressBar(data, animate, migrated);
        // Days that count for a later milestone are ticked after this one.
        if (migrated && data.CurrentAmount < completed)
        {
            _milestones.ForEach(milestone => milestone.UpdateProgress(data.CurrentAmount));
            await UpdateProgressBar(data, animate, migrated: false);
        }
        ShowProgress(completed);
    }

    /// <summary>Each mission has an equal part of the bar. Between two missions, the bar doesn't touch their marks.</summary>
    public float CalculateFillAmount(DailyPuzzleProgressStateData data)
    {
        if (_missions.Count == 0)
        {
            _logger.Error($"No milestones configured for DailyPuzzle event: {data.EventId}", "daily-puzzle");
            return 0;
        }
        var index = data.MissionIndex;
        if (index >= _missions.Count)
            return 1;
        var (part, half) = (1f / _missions.Count, MilestoneWidth / 2 / Width);
        var before = index > 0 ? _missions[index - 1].TargetPoint : 0;
        var lead = index > 0 ? half : StartImageSize / Width;
        // The cast keeps the fraction, which integer division would cut off. Targets must rise
        // from mission to mission, because their difference is the divisor.
        var share = (data.CurrentAmount - before) / (float)(_missions[index].TargetPoint - before);
        // At a target the gaps cancel out and the fill ends exactly at the mission's end. With
        // targets 10 and 20, 5 days give 0.074 + 0.5 * (0.5 - 0.074 - 0.072) = 0.25, 10 days give
        // 0.5 under either index, and 15 days give 0.75. With no days the fill is 0.074, the width
        // of the start picture.
        var offset = share == 0 && index > 0 ? 0 : share == 1 ? half + lead : lead;
        return offset + part * index + share * (part - lead - half);
    }

    private async Task UpdateProgressBar(DailyPuzzleProgressStateData data, bool animate, bool migrated)
    {
        var target = CalculateFillAmount(data);
        if (animate)
            await AnimateFill(target, migrated);
        else
            _fill.SetRatio(target);
    }

    /// <summary>
    /// Starts from the fill shown now, so it doesn't jump. The configured value is a divisor: 5
    /// gives 15 / 5 = 3, doubled to 6 for a migrated state.
    /// </summary>
    private async Task AnimateFill(float target, bool migrated) =>
        await Nelvora.Engine.Motion.Move.Value(
            _fill.stepProgressImage!.fillAmount, target, FillSeconds / _visuals.ProgressBarFillTime * (migrated ? 2 : 1), _fill.SetRatio)
            .For(SceneObject);

    private void ShowProgress(int completed)
    {
        _currentProgress = completed;
        _wonDays.SetNonLocalizedText($"{completed}");
        _milestones.ForEach(milestone => milestone.UpdateProgress(completed));
    }
}

/// <summary>A prize on the way: how many days it takes, or that it was won.</summary>
public sealed class MilestoneProgressPoint : Component
{
    private readonly SceneObject _checkmark;
    private readonly LocalizedText targetWinCountText;
    private int _targetProgress;

    public MilestoneProgressPoint() =>
        Group(90, 60, (targetWinCountText = Tag("", 90, Violet, 56)).Whole.At(0, 0), _checkmark = Icon("check", 76).SceneObject).At(0, 0).With(this);

    public void SetTargetProgress(int target, float place)
    {
        _targetProgress = target;
        targetWinCountText.SetNonLocalizedText($"{target}");
        SceneObject.At(place, -68);
    }

    public void UpdateProgress(int current)
    {
        // The tick and the number exclude each other, and reaching the target is enough: for a
        // target of 7, 6 days show the number and 7 the tick.
        _checkmark.Active = current >= _targetProgress;
        targetWinCountText.Whole.Active = current < _targetProgress;
    }
}
