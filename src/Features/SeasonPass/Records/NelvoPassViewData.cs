using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.NelvoPassV2.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Data;

/// <summary>The data that every popup of a pass gets.</summary>
/// <param name="Id">The pass.</param>
/// <param name="Source">What has opened the popup.</param>
public abstract record NelvoPassViewData(string Id, string Source, BindableProperty<TimeSpan> TimeLeft)
{
    /// <summary>True if the player has completed the pass before the end of its season.</summary>
    public bool IsBeforeItsTime => TimeLeft.Value > TimeSpan.Zero;

    /// <summary>Gives what the popup's button promises.</summary>
    public Action? Claim { get; init; }
}

/// <summary>The pass begins, or is over.</summary>
public sealed record NelvoPassEventPopupViewData(string Id, string Source, BindableProperty<TimeSpan> TimeLeft)
    : NelvoPassViewData(Id, Source, TimeLeft);

public sealed record NelvoPassMainPopupViewData(
    string Id, string Source, BindableProperty<TimeSpan> TimeLeft, NelvoPassLiveOpData Pass, INelvoPassRewardsController RewardsController)
    : NelvoPassViewData(Id, Source, TimeLeft)
{
    /// <summary>The player has it, and has seen its road open.</summary>
    public bool IsPurchased { get; init; }

    /// <summary>True if the player has the golden road, but hasn't opened it.</summary>
    public bool HasRoadToOpen { get; init; }

    /// <summary>The price of the golden road; null without the store.</summary>
    public string? Price { get; init; }
    public Dictionary<string, Sprite> PerkAssets { get; init; } = [];

    /// <summary>Explains the pass. Null if the player has already seen one.</summary>
    public IAsset? FtueAsset { get; init; }
}

public sealed record NelvoPassOfferPopupViewData(string Id, string Source, BindableProperty<TimeSpan> TimeLeft)
    : NelvoPassViewData(Id, Source, TimeLeft)
{
    public string ImpressionSource { get; init; } = "";
    public string? Price { get; init; }
    public Dictionary<string, Sprite> PerksAssets { get; init; } = [];

    /// <summary>The rewards that a buyer gets at once.</summary>
    public GenericRewardsData Rewards { get; init; } = new([]);
}

public sealed record NelvoPassPerksPopupViewData(
    string Id, string Source, BindableProperty<TimeSpan> TimeLeft, Dictionary<string, Sprite> PerksSprites)
    : NelvoPassViewData(Id, Source, TimeLeft);

public sealed record NelvoPassVaultPopupViewData(string Id, string Source, BindableProperty<TimeSpan> TimeLeft, int Coins)
    : NelvoPassViewData(Id, Source, TimeLeft);

public sealed record NelvoPassEndEventRewardsPopupViewData(string Id, string Source, BindableProperty<TimeSpan> TimeLeft, GenericRewardsData Rewards)
    : NelvoPassViewData(Id, Source, TimeLeft);
