using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.ContentPacks;

public enum ContentBlockState
{
    /// <summary>Played through, and nothing to claim.</summary>
    Unlocked = 0,
    Current = 1,

    /// <summary>Played through, with a prize that waits.</summary>
    Claimable = 2,
    Locked = 3,
    ComingSoon = 4,
    HoleMaster = 5,
}

/// <summary>A pack as the player's collection shows it.</summary>
public sealed class ContentBlockViewData
{
    public required string Id { get; init; }
    public IAsset? Sticker { get; init; }

    /// <summary>The name of the lobby's background.</summary>
    public string Scenery { get; init; } = "";
    public ContentBlockState State { get; set; }
    public int Progress { get; set; }
    public int Target { get; init; }
    public int UnlockLevel { get; init; }

    /// <summary>0 if there is no next area.</summary>
    public int NextBlockUnlockLevel { get; init; }
    public GenericRewardsData? Rewards { get; set; }
}

/// <summary>Carries the pack's name.</summary>
public sealed class ContentPackRewardClaimedSignal : Signal<string>;
public sealed class EGTPackUpdateSignal : Signal;

/// <summary>The game never sends it.</summary>
public sealed class NelvoMasterBlockUpdatedSignal : Signal<bool>;

/// <summary>A pack's own scenery can't be shown.</summary>
public sealed class BackgroundFallbackSignal : Signal;
