using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>An island as all its views see it. The rules keep it true while they are open.</summary>
public class VanityIslandViewData : IIconData, ITimeData, IGenericBadgeIndicatorData
{
    public VanityIslandViewData()
    {
        TimeLeft = new();
        Tokens = new();
        BadgeIndicatorEnabled = new();
    }

    /// <summary>A copy that follows the same numbers.</summary>
    public VanityIslandViewData(VanityIslandViewData other)
    {
        Id = other.Id;
        Priority = other.Priority;
        Sections = other.Sections;
        AnalyticParams = other.AnalyticParams;
        GrandPrizeRewards = other.GrandPrizeRewards;
        StoreOpenReason = other.StoreOpenReason;
        TimeLeft = other.TimeLeft;
        Tokens = other.Tokens;
        BadgeIndicatorEnabled = other.BadgeIndicatorEnabled;
    }

    public string Id { get; set; } = "";
    public int Priority { get; set; }
    public BindableProperty<TimeSpan> TimeLeft { get; }

    /// <summary>Behind what the player has, while tokens are on their way.</summary>
    public BindableProperty<long> Tokens { get; }

    /// <summary>Something can be built now.</summary>
    public BindableProperty<bool> BadgeIndicatorEnabled { get; }

    /// <summary>The stages, in their order.</summary>
    public List<VanityIslandSectionViewData> Sections { get; set; } = [];
    public Dictionary<string, object> AnalyticParams { get; set; } = [];
    public GenericRewardsData? GrandPrizeRewards { get; set; }

    /// <summary>The source that opened the store, for reports.</summary>
    public string StoreOpenReason { get; set; } = "";

    public IEnumerable<VanityIslandItemViewData> Items => Sections.SelectMany(static section => section.Items);
    public bool IsBuilt => Sections.Count > 0 && Sections.TrueForAll(static section => section.IsBuilt);

    /// <summary>The first section that isn't complete, or else the last one.</summary>
    public int CurrentSection => Sections.FindIndex(static section => !section.Completed.Value) is >= 0 and var open ? open : Sections.Count - 1;
}

/// <summary>Includes the item that the player has chosen last.</summary>
public sealed class VanityIslandPurchasedViewData(VanityIslandViewData other, string purchasedItem) : VanityIslandViewData(other)
{
    public string PurchasedItem => purchasedItem;
}

public sealed class VanityIslandSectionViewData(GenericRewardsData? reward, List<VanityIslandItemViewData> items, bool completed)
{
    public GenericRewardsData? Reward { get; set; } = reward;

    /// <summary>In their order.</summary>
    public List<VanityIslandItemViewData> Items => items;
    public BindableProperty<bool> Completed { get; } = new() { Value = completed };

    /// <summary>Also true before the stage is marked as completed.</summary>
    public bool IsBuilt => items.TrueForAll(static item => item.Completed.Value);
}

public sealed class VanityIslandItemViewData(int index, string name, int price, bool completed, IAsset asset)
{
    public int Index => index;
    public string Name => name;
    public BindableProperty<int> Price { get; } = new() { Value = price };
    public BindableProperty<bool> Completed { get; } = new() { Value = completed };
    public IAsset Asset => asset;
}
