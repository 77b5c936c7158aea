using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>The notes that fly up from the hole, by their content.</summary>
internal static class FlyingItems
{
    /// <summary>
    /// The style for amounts that fill the ring beside them. It has the same gold.
    /// </summary>
    private static readonly TextStyle OfRing = Number with { Top = Gold.Bottom, Bottom = Gold.Bottom, OutlineWidth = 7, ShadowY = 0 };

    private static readonly TextStyle Announced = Number with { Top = Gold.Top, Bottom = Gold.Bottom };

    private static readonly HoleGameNotificationFlyingItemConfig Rare = new() { speed = 0.75f, flyUpAmount = 0.8f, fadeDelay = 0.7f };

    /// <summary>Several come at once. They rise side by side, and soon make room for others.</summary>
    private static readonly HoleGameNotificationFlyingItemConfig Frequent = new() { speed = 0.69f, flyUpAmount = 0.31f, fadeDelay = 0.2f };

    [Template("CrystalCollectedFlyingItem")] public static SceneObject Crystal() => Gain(Number, Frequent, "gem");
    [Template("CoinFlyingItem")] public static SceneObject Coin() => Gain(Number.On(Orange), Frequent, "coin");
    [Template("ExperienceFlyingItem")] public static SceneObject Experience() => Gain(OfRing, Frequent);
    [Template("BonusExperienceFlyingItem")] public static SceneObject BonusExperience() => Gain(OfRing.On(Green), Frequent);
    [Template("LevelUpFlyingItem")] public static SceneObject LevelUp() => new SizeNoteView(Rare, Announced).SceneObject;

    [Template("SizeIncreaseFlyingItem")]
    public static SceneObject SizeIncrease() => new HoleGameNotificationFlyingItemView(Rare, Title.On(Violet), icon: null).SceneObject;
    [Template("TimeAddedFlyingItem")] public static SceneObject TimeAdded() => Gain(Number.On(Green), Rare, "clock");
    [Template("FtueSizeIncreaseFlyingItem")]
    public static SceneObject FirstLevelUp() => new HoleGameNotificationSizeIncreaseFtueFlyingItemView(Rare, Title.On(Violet)).SceneObject;

    private static SceneObject Gain(TextStyle style, HoleGameNotificationFlyingItemConfig flight, string? icon = null) =>
        new GainNoteView(flight, style, icon).SceneObject;
}
