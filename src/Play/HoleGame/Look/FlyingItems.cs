/*
 * Builds the small pieces shown for a gain, one method to a template name. Gems and coins are
 * icons with a key and a size, while the others are short texts that share one look through Note.
 * The amounts written here only fill the label and add nothing to a score or a clock.
 */
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>What flies over the board when something was gained. Whoever takes one sets its picture or text.</summary>
internal static class FlyingItems
{
    [Template("CrystalCollectedFlyingItem")] public static SceneObject Crystal() => Icon("gem", 96);
    [Template("CoinFlyingItem")] public static SceneObject Coin() => Icon("coin", 90);
    [Template("ExperienceFlyingItem")] public static SceneObject Experience() => Note("+2");
    [Template("BonusExperienceFlyingItem")] public static SceneObject BonusExperience() => Note("+2");
    [Template("LevelUpFlyingItem")] public static SceneObject LevelUp() => Note("Bigger!");
    [Template("FtueSizeIncreaseFlyingItem")] public static SceneObject FirstLevelUp() => Note("Bigger!");
    [Template("SizeIncreaseFlyingItem")] public static SceneObject SizeIncrease() => Note("Bigger!");
    [Template("TimeAddedFlyingItem")] public static SceneObject TimeAdded() => Note("+5");

    /// <summary>
    /// Six templates go through here, so a change of style or of the 400 reaches them together.
    /// </summary>
    private static SceneObject Note(string text) => Label(text, Number, 400);
}
