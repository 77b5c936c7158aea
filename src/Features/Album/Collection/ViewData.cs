using Nelvora.Engine;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime.Data.ViewData;

/// <summary>The data that all views of a running album share. The code that counts the cards changes it in place.</summary>
public sealed class AlbumViewData
{
    public GenericRewardsData? Prize;

    /// <summary>By id, in the album's order.</summary>
    public readonly Dictionary<string, SetViewData> SetsData = [];

    /// <summary>The round of the season, from 1.</summary>
    public int SubEventIndex;
    public readonly BindableProperty<TimeSpan> TimeLeft = new();
    public bool BadgeIndicatorEnabled;
    public string Id = "";
    public int Priority;

    /// <summary>The number of different cards that the player has, out of <see cref="CardsToCollect"/>.</summary>
    public readonly BindableProperty<int> UniqueCollectedCardsAmount = new();
    public int CardsToCollect;

    public List<SetViewData> SetsInOrder => [.. SetsData.Values.OrderBy(static set => set.Position)];
}

public sealed class SetViewData
{
    public GenericRewardsData? Rewards;
    public int Position;
    public string SetId = "";
    public Dictionary<string, CardViewData> CardsData = [];

    /// <summary>Cards that the player hasn't looked at.</summary>
    public readonly BindableProperty<int> NewCardsAmount = new();
    public readonly BindableProperty<int> CollectedCards = new();
    public IAsset? SetComponentAsset;
    public string? LocalizationKey;
    public Color SetColor;

    public bool IsComplete => CollectedCards.Value >= CardsData.Count;
    public List<CardViewData> CardsInOrder => [.. CardsData.Values.OrderBy(static card => card.Position)];
}

public sealed class CardViewData
{
    public int Rarity, Position;
    public CardType Type;
    public bool IsExists, Tradable;
    public IAsset? Asset;
    public string? LocalizationKey;
    public int Amount;
    public BindableProperty<bool> IsNew = new();
    public string Id = "";

    /// <summary>The copy has its own mark.</summary>
    public CardViewData Copy()
    {
        var copy = (CardViewData)MemberwiseClone();
        copy.IsNew = new() { Value = IsNew.Value };
        return copy;
    }
}
