using Data.PlantDataNS;
using Nelvora.Engine.Drawing;

namespace UI.Plant;

/// <summary>A stage of the month's plant: how many won days it takes, and how many there are.</summary>
public sealed record PlantPopUpProgressPoint(int stage, int targetWinCount, int previousWinCount, int currentWinCount);

/// <summary>How far a month's plant has grown: it does so with each daily level that is won.</summary>
public sealed record PlantProgressData(List<PlantPopUpProgressPoint> plantPopUpProgressPoints, int currentStage)
{
    /// <summary>The last stage takes the whole month.</summary>
    public static PlantProgressData Of(DateTime date, int completedDays)
    {
        int[] targets = [0, 3, 10, DateTime.DaysInMonth(date.Year, date.Month)];
        return new PlantProgressData(
            CreatePlantPopUpProgressPoints(targets, completedDays), Array.FindLastIndex(targets, target => completedDays >= target));
    }

    private static List<PlantPopUpProgressPoint> CreatePlantPopUpProgressPoints(int[] targets, int completedDays) =>
        [.. targets.Select((target, stage) =>
            new PlantPopUpProgressPoint(stage, target, stage < 2 ? 0 : targets[stage - 1], Math.Min(target, completedDays)))];
}

/// <summary>The daily quest, as far as its plant is concerned.</summary>
public interface IPlantQuest
{
    int GetTargetPlantId(DateTime date);
    PlantProgressData GetPlantProgressData(DateTime date);
    bool IsDayCompleted(DateTime date);

    /// <summary>The last day up to today that is still to be won.</summary>
    DateTime GetClosestAvailableDateTime();
    bool IsAllDaysCompleted();
}

/// <summary>How plants look as they grow.</summary>
public static class PlantStages
{
    public const int Count = 4;

    /// <summary>A picture for a place where none has been chosen yet.</summary>
    public const string Seed = "plantPeony0";

    public static Sprite? GetPlantStageSprite(DateTime date, int stage, float size = 0) =>
        PlantYearDataContainer.GetPlantStagesContainer(date.Year, date.Month)?.GetPlantStageSprite(stage, size);

    /// <param name="completeRatio">The share of the month's days.</param>
    /// <param name="stages">How many pictures there are.</param>
    public static int IndexAt(float completeRatio, int stages = Count) => (int)MathF.Floor(completeRatio / (1f / (stages - 1)));

    /// <summary>Today's win has brought the plant to its next stage.</summary>
    public static bool IsGrownUpToday(DateTime date, float completeRatio, int stages = Count) => MathF.Abs(completeRatio) >= 0.01f
        && IndexAt(completeRatio - 1f / DateTime.DaysInMonth(date.Year, date.Month), stages) + 1 == IndexAt(completeRatio, stages);
}
