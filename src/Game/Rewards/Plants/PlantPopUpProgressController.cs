/*
 * Shows the month's growth as a row of four stages joined by bars. The controller builds the stage
 * views once, hands each its point of the progress data, and then lets a single stage either move
 * from yesterday's state to today's or show today's at once. A stage derives its bar's share from
 * the won days between the previous target and its own. Initialize must come before the other two
 * calls, because they work on the point it stores.
 */
using Data.GameItems;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Plant.PlantPopUpNS;

/// <summary>One stage of the plant: the path to it, and its picture, which fills when the stage is reached.</summary>
public sealed class PlantPopUpProgressControllerPoint : Component
{
    private const float progressAnimationDuration = 0.7f, Waits = 1, Way = 98, Size = 164, Place = 146, Least = 0.2f;

    /// <summary>
    /// Four stages with a way before each, less the one that the first stage lacks: 4 * (98 + 164)
    /// - 98 = 950.
    /// </summary>
    public const float WidthOfAll = PlantStages.Count * (Way + Size) - Way;

    private readonly Image plantStageImage, _shadow;
    private readonly CommonProgressBar? progressBar;
    private readonly LocalizedText progressBarCounterText, targetWinCountText;
    private PlantPopUpProgressPoint plantPopUpProgressPoint = new(0, 0, 0, 0);
    /// <summary>
    /// The one sequence that may change the bar and the picture. It is killed before a new state is
    /// set, so that it can't overwrite it.
    /// </summary>
    private Sequence? _running;

    public PlantPopUpProgressControllerPoint(int stage)
    {
        var width = stage == 0 ? Size : Size + Way;
        _shadow = Icon(PlantStages.Seed, Size).Right(0);
        // The goal is seen from the first day.
        _shadow.Tint = stage == PlantStages.Count - 1 ? Nelvora.Engine.Color.White : Nelvora.Engine.Color.White.Fade(0.75f);
        Group(width, 260, Card(Sky, Place, Place).Right((Size - Place) / 2), _shadow,
            plantStageImage = Icon(PlantStages.Seed, Size).Right(0),
            targetWinCountText = Label("", Ink, Size).Right(0, -110)).With(this);
        plantStageImage.Mode = ImageMode.FilledVertical;
        progressBarCounterText = Tag("", 70, Orange, 56);
        // No way leads to the first stage, so its bar stays null, Fill does nothing for it, and
        // its counter isn't added to the view.
        if (stage > 0)
        {
            progressBar = ProgressBar(Way + Size, 40, Green);
            SceneObject.Add(progressBarCounterText.Whole.Left(0, 36).Off());
        }
    }

    /// <summary>The bar from the middle of the stage before to the middle of this one. It lies behind both.</summary>
    public SceneObject? Bar => progressBar?.SceneObject;

    /// <summary>Returns where the stage's bar begins on the whole way.</summary>
    public static float BarOf(int stage) => (stage - 1) * (Way + Size) + Size / 2;

    /// <summary>
    /// Holds for the first stage, whose targets are both 0. Returning early there also keeps the
    /// shares from being divided by zero days.
    /// </summary>
    private bool IsFirst => plantPopUpProgressPoint.targetWinCount == plantPopUpProgressPoint.previousWinCount;
    /// <summary>
    /// Equality is enough, because the progress data caps the current count at the stage's target.
    /// </summary>
    private bool IsReached => plantPopUpProgressPoint.currentWinCount == plantPopUpProgressPoint.targetWinCount;
    /// <summary>
    /// A float, so that the shares keep their fractions. With targets of 0, 3, 10 and 31, the later
    /// stages take 3, 7 and 21 days.
    /// </summary>
    private float Days => plantPopUpProgressPoint.targetWinCount - plantPopUpProgressPoint.previousWinCount;

    /// <summary>A stage that has begun never looks empty.</summary>
    private float LastFillRate => MathF.Max(Least, (plantPopUpProgressPoint.currentWinCount - plantPopUpProgressPoint.previousWinCount) / Days);

    /// <summary>How full the bar was yesterday.</summary>
    private float PreviousFillRate => (plantPopUpProgressPoint.currentWinCount - plantPopUpProgressPoint.previousWinCount - 1) / Days;

    public void Initialize(PlantPopUpProgressPoint point, int currentStage, Sprite? picture)
    {
        plantStageImage.Sprite = _shadow.Sprite = picture;
        _running?.Kill();
        plantPopUpProgressPoint = point;
        // The first stage shows no number and has zero days, so its share must not be worked out.
        if (point.stage != 0)
        {
            targetWinCountText.SetNonLocalizedText($"{point.targetWinCount}");
            // With 5 days won and targets 3 and 10, the share is 2 / 7. Fill adds the half picture
            // that hides the bar's start: (82 + 28) / 262, about 0.42. If only 2 days are won the
            // share would be negative, so 0 is used.
            Fill(point.previousWinCount < point.currentWinCount ? (point.currentWinCount - point.previousWinCount) / Days : 0);
        }
        // Stages beyond the current one show only their shadow, which has the same picture.
        plantStageImage.SceneObject.Active = currentStage >= point.stage;
        plantStageImage.FillAmount = IsReached ? 1 : 0;
        progressBarCounterText.Whole.Active = false;
    }

    /// <summary>Moves from yesterday's state to today's.</summary>
    public void ActivateAnimation()
    {
        _running?.Kill();
        if (IsFirst)
            return;
        // A stage that was reached begins empty again, so that its filling can be seen.
        plantStageImage.FillAmount = IsReached ? 0 : plantStageImage.FillAmount;
        ShowCount(PreviousFillRate);
        // After a wait of 1, bar and picture move together. On day 5 between targets 3 and 10 the
        // bar goes from 1 / 7 to 2 / 7; on day 10 it goes from 6 / 7 to 1 while the picture fills.
        // On day 4 it goes from 0 to 0.2, as 1 / 7 is below the least share.
        _running = Move.Sequence().For(SceneObject).Unscaled()
            .Insert(Waits, Move.Value(PreviousFillRate, LastFillRate, progressAnimationDuration, ShowCount))
            .Insert(Waits, plantStageImage.FillTo(IsReached ? 1 : 0, progressAnimationDuration));
    }

    /// <summary>Today's state at once.</summary>
    public void SetProgressCounterPosition()
    {
        _running?.Kill();
        if (IsFirst)
            return;
        plantStageImage.FillAmount = IsReached ? 1 : 0;
        ShowCount(LastFillRate);
    }

    private void ShowCount(float share)
    {
        Fill(share);
        progressBarCounterText.Whole.Active = true;
        progressBarCounterText.SetNonLocalizedText($"{plantPopUpProgressPoint.currentWinCount}");
        // Moves the number along with the visible end of the bar: x is -35 at a share of 0 and 63
        // at 1.
        Placing.RectOf(progressBarCounterText.Whole).AnchoredPosition = new Vector2(Way * share - 35, 36);
    }

    /// <summary>Fills the bar. Only the part between the two stages is visible.</summary>
    private void Fill(float share) => progressBar?.SetRatio(share is > 0 and < 1 ? (Size / 2 + Way * share) / (Way + Size) : share);
}

/// <summary>The way of the month's plant from the seed to the flower. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class PlantPopUpProgressController : Component
{
    /// <summary>
    /// Built in the order of the stages, so a stage's number is also its index here.
    /// </summary>
    private readonly List<PlantPopUpProgressControllerPoint> plantPopUpProgressControllerPoints =
        [.. Enumerable.Range(0, PlantStages.Count).Select(static stage => new PlantPopUpProgressControllerPoint(stage))];

    private readonly LocalizedText plantNameText = Label("", LargeInk, 700);

    public PlantPopUpProgressController()
    {
        var points = Row(0, [.. plantPopUpProgressControllerPoints.Select(static point => point.SceneObject)]);
        var way = Group(PlantPopUpProgressControllerPoint.WidthOfAll, 260);
        foreach (var (stage, point) in plantPopUpProgressControllerPoints.Index())
        {
            // The first stage has no bar. The others start at the middle of the stage before: 82
            // for stage 1, 344 for stage 2.
            if (point.Bar is { } bar)
                way.Add(bar.Left(PlantPopUpProgressControllerPoint.BarOf(stage)));
        }
        // The stages are added after the bars, so that their pictures cover the bars' ends.
        Column(-50, plantNameText, way.Add(points.At(0, 0))).With(this);
    }

    /// <summary>Even with wrong data, the screen around this view must open.</summary>
    public void Initialize(int plantId, PlantProgressData plantProgressData, bool playAnimations)
    {
        try
        {
            // An unknown plant gives null: the stages then get no picture and the name is left as
            // it was, but the progress is still shown.
            var (points, plant) = (plantProgressData.plantPopUpProgressPoints, PlantStagesContainer.GetPlantStagesContainer(plantId));
            for (var i = 0; i < points.Count; i++)
                plantPopUpProgressControllerPoints[i]
                    .Initialize(points[i], plantProgressData.currentStage, plant?.GetPlantStageSprite(points[i].stage));
            if (plant != null)
                plantNameText.SetLocalization(plant.plantNameLocalizationId, plant.plantName);
            // Before the first win the index is -1, and no stage shows a counter.
            if (GetProgressPointIndex(plantProgressData) is not (>= 0 and var index))
                return;
            if (playAnimations)
                plantPopUpProgressControllerPoints[index].ActivateAnimation();
            else
                plantPopUpProgressControllerPoints[index].SetProgressCounterPosition();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>The stage that the last win has moved; -1 before the first.</summary>
    public static int GetProgressPointIndex(PlantProgressData data)
    {
        var points = data.plantPopUpProgressPoints;
        // Looks at the stage after the current one, or at the last when there is none after it.
        var next = points[Math.Min(data.currentStage + 1, points.Count - 1)];
        // With targets 3 and 10, day 5 gives stage 2, which is under way. On day 3 stage 2 has a
        // count of 3, equal to its previous target, so nothing has moved there yet and the answer
        // is stage 1, which was just reached.
        return next.currentWinCount == 0 ? -1 : next.stage - (next.currentWinCount == next.previousWinCount ? 1 : 0);
    }
}
