using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using static Nelvora.Game.Lobby.Tutorials.Flows.Picking.PickingGameTutorialFlowController;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>The steps of a player's first dig: the way there, the first treasure, and then the rest of the page.</summary>
public static class DigLessons
{
    /// <summary>The names of the canvases. The later ones have several steps.</summary>
    public const string First = PickingGameFtueStep1, Second = PickingGameFtueStep2, Third = PickingGameFtueStep3;

    /// <summary>The steps in which the player breaks a tile.</summary>
    internal static readonly string[] Tiles = [PickingGameFtueStep2, PickingGameFtueStep3];

    /// <summary>The steps that explain the box, the hammers, the prizes and the wall.</summary>
    internal static readonly string[] Explained = [PickingGameFtueStep4, PickingGameFtueStep5, PickingGameFtueStep6, PickingGameFtueStep7];

    [Template(First)]
    public static SceneObject Visit() => new Lesson(Tapped(PickingGameFtueStep1, "A new game! Tap here.", "hammer"));

    [Template(Second)]
    public static SceneObject Dig() => new Lesson(
        Tapped(PickingGameFtueStep2, PickingGamePopupViewController.TapTheWall, "hammer"),
        Tapped(PickingGameFtueStep3, PickingGamePopupViewController.TapTheWall, "hammer"),
        Told(PickingGameFtueStep4, "What you find goes in here.", "vase"));

    [Template(Third)]
    public static SceneObject Explain() => new Lesson(
        Told(PickingGameFtueStep5, PickingGamePopupViewController.WinLevels, "hammer"),
        Told(PickingGameFtueStep6, PickingGamePopupViewController.FindThemAll, "gift"),
        Told(PickingGameFtueStep7, "Now it’s your turn!", "hammer"));

    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id, Source = "gem_hunt" };
    private static LessonPoint Told(string id, string words, string picture) => Tapped(id, words, picture) with { IsTapped = false };
}
