namespace Nelvora.Game.HoleGame.Composing;

/// <summary>The levels in the order in which they are played. After a change: ./play --compose content/levels</summary>
public static partial class LevelPlans
{
    public static IReadOnlyList<LevelPlan> All => field ??= [.. FirstSteps, .. NewTricks, .. MasterClass, .. DeepWinter, .. SweetTooth];

    /// <summary>One for each day of a month: every island is a picture.</summary>
    public static IReadOnlyList<LevelPlan> Daily => field ??= [.. DailyPictures()];
}
