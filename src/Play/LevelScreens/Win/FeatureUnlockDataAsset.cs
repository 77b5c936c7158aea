using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>How a new thing is called and what it looks like.</summary>
public sealed record FeatureUnlockTypeToView(string FeatureUnlockKey, string FeatureUnlockName, string FeatureUnlockType, Func<float, SceneObject>? FeatureUnlockView);

/// <summary>Everything that can be announced.</summary>
public sealed class FeatureUnlockDataAsset
{
    private const string Booster = "BOOSTER", PreBooster = "PREBOOSTER", Blocker = "BLOCKER", Level = "LEVEL FEATURE", Bonus = "BONUS LEVEL";

    public List<FeatureUnlockTypeToView> FeatureTypeToView { get; } =
    [
        With("timefreeze", "Time freeze", Booster, "timeFreeze"),
        With("compass", "Compass", Booster, "compass"),
        With("magnet", "Magnet", Booster, "magnet"),
        With("sizeincrease", "Bigger hole", Booster, "sizeIncrease"),
        With("lightning", "Bigger start", PreBooster, "lightning"),
        With("hourglass", "More time", PreBooster, "hourglass"),
        With("xpextra", "Faster growth", PreBooster, "xpExtra"),
        With("gate", "Gates", Blocker, "key"),
        With("bomb", "Bombs", Blocker, "bomb"),
        With("conveyorBelt", "Belts", Level, "wheel"),
        With("qv_bonus_level", "Bonus level", Bonus, "gift"),
    ];

    public FeatureUnlockTypeToView? GetFeatureTypeToViewData(string featureName) => FeatureTypeToView.Find(entry => entry.FeatureUnlockKey == featureName);

    private static FeatureUnlockTypeToView With(string key, string name, string type, string icon) => new(key, name, type, size => Icon(icon, size).SceneObject);
}
