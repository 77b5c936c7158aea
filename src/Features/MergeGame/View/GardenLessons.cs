using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The steps of a player's first garden: the way there, the first seed, the first two that are merged, and where prizes wait.</summary>
public static class GardenLessons
{
    /// <summary>The id of the thing onto which the player drags another one.</summary>
    public const string Twin = "MergeChainTwin";

    private const string Canvas = "MergeChainFTUE_Step_0";

    /// <summary>The names of the canvases, in order.</summary>
    public static readonly string[] Steps = [.. Enumerable.Range(1, 6).Select(static step => $"{Canvas}{step}")];

    [Template($"{Canvas}1")]
    public static SceneObject Visit() => new Lesson(Tapped(MergeChainGameFtueStep1, "A new game! Tap here.", "gardenDaisy"));

    [Template($"{Canvas}2")]
    public static SceneObject Plant() => new Lesson(Tapped(MergeChainGameFtueStep2, "MERGE_PLANT", "seedBag"));

    [Template($"{Canvas}3")]
    public static SceneObject Merge() => new Lesson(
        Told(MergeChainGameFtueStep3, "MERGE_ITEM", "gardenSprout") with { DraggedTo = Twin, IsInPassing = true });

    [Template($"{Canvas}4")]
    public static SceneObject OpenPrizes() => new Lesson(Tapped(MergeChainGameFtueStep4, "MERGE_WISHES", "map"));

    [Template($"{Canvas}5")]
    public static SceneObject ExplainPrizes() =>
        new Lesson(Told(MergeChainGameFtueStep5, "Make all wishes come true to win this!", "gift"));

    [Template($"{Canvas}6")]
    public static SceneObject GoOn() => new Lesson(Told(MergeChainGameFtueStep6, "Now it’s your turn!", "gardenDaisy"));

    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id, Source = "merge_game" };
    private static LessonPoint Told(string id, string words, string picture) => Tapped(id, words, picture) with { IsTapped = false };
}
