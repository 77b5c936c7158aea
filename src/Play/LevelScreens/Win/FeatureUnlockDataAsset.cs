using Levels;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement.Data;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Name and look of a feature that has just been unlocked.</summary>
/// <param name="Explanation">One sentence about what it does.</param>
public sealed record FeatureUnlockTypeToView(
    string FeatureUnlockKey, string FeatureUnlockName, string FeatureUnlockType, Func<float, SceneObject>? FeatureUnlockView, string Explanation)
{
    /// <summary>For a pack of levels: the area.</summary>
    public IslandLook? Area { get; init; }

    /// <summary>For a pack of levels without a sticker.</summary>
    public bool LacksSticker { get; init; }
}

/// <summary>Everything that can be announced.</summary>
public sealed class FeatureUnlockDataAsset
{
    /// <summary>Features that are presented in a way of their own.</summary>
    public const string JourneyChest = "journeyChest", TimeBonus = "time_Based_Bonus";

    private const string Booster = "BOOSTER", PreBooster = "PREBOOSTER", Blocker = "BLOCKER", Level = "LEVEL FEATURE", Bonus = "BONUS LEVEL";

    public List<FeatureUnlockTypeToView> FeatureTypeToView { get; } =
    [
        With("timefreeze", "Time freeze", Booster, "timeFreeze", "The clock stands still for a while."),
        With("compass", "Compass", Booster, "compass", "It shows the way to what you still need."),
        With("magnet", "Magnet", Booster, "magnet", "It pulls everything nearby into the hole."),
        With("sizeincrease", "Shrink", Booster, "sizeIncrease", "Everything around the hole gets smaller."),
        With("lightning", "Bigger start", PreBooster, "lightning", "You begin with a larger hole."),
        With("hourglass", "More time", PreBooster, "hourglass", "You begin with more time."),
        With("xpextra", "Faster growth", PreBooster, "xpExtra", "The hole grows faster."),
        With("gate", "Gates", Blocker, "key", "A gate opens when you have swallowed what it asks for."),
        With("bomb", "Bombs", Blocker, "bomb", "Keep away! Swallow a bomb, and the level is lost."),
        With("conveyorBelt", "Belts", Level, "wheel", "They carry things around the board."),
        With("gae", "Golden tiles", Level, "token", "GOLDEN_TILES_EARN"),
        With("qv_super_booster", "Super booster", Level, "wingedShoe", "Win levels to charge it, and your hole gets faster!"),
        With("qv_bonus_level", "Bonus level", Bonus, "gift", "No goals: swallow all you can!"),
        With(JourneyChest, "Journey chest", Level, "chest", ""),
        With(TimeBonus, "Time bonus", Level, "timer", ""),
    ];

    public FeatureUnlockTypeToView? GetFeatureTypeToViewData(string featureName) =>
        FeatureTypeToView.Find(entry => entry.FeatureUnlockKey == featureName);

    /// <summary>A pack brings its own name and sticker. The masters' rounds, which follow the last one, have no new levels.</summary>
    public static FeatureUnlockTypeToView ViewOf(CollectionScreenContentPackData pack) => new(
        pack.name, pack.name, "CONTENT BLOCK", size => Sticker(pack, size),
        pack.name == ContentBlocksModel.HoleMasterText ? "MASTERS_INFO_ROUNDS" : "")
    {
        Area = pack.name == ContentBlocksModel.HoleMasterText
            ? IslandLook.Masters
            : IslandLook.Of(ContentBlockBackgroundController.NameOf(pack.BackgroundAssetRef)),
        LacksSticker = ContentPackStickers.Of(pack) == null,
    };

    private static SceneObject Sticker(CollectionScreenContentPackData pack, float size)
    {
        var holder = Group(size, size);
        holder.Add(new PackSticker(ContentPackStickers.Of(pack)));
        return holder;
    }

    private static FeatureUnlockTypeToView With(string key, string name, string type, string icon, string explanation) =>
        new(key, name, type, size => Icon(icon, size).SceneObject, explanation);
}

/// <summary>Brings its picture as soon as it is seen.</summary>
public sealed class PackSticker(IAsset? sticker) : AsyncImage
{
    protected override void OnStart() => Load(sticker);
}
