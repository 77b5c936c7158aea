namespace Nelvora.Game.Screens;

/// <summary>Which parts of the top currency panel are visible above a screen, and how far in front.</summary>
public sealed class CurrencyPanelVisibility
{
    public CurrencyPanelVisibility() { }

    public CurrencyPanelVisibility(bool showCoin, bool showLife, bool showLotus, bool showSettings, bool showTopBadges, int sortingOrder) =>
        (ShowCoin, ShowLife, ShowLotus, ShowSettings, ShowTopBadges, SortingOrder) =
        (showCoin, showLife, showLotus, showSettings, showTopBadges, sortingOrder);

    public CurrencyPanelVisibility(CurrencyPanelVisibility other)
        : this(other.ShowCoin, other.ShowLife, other.ShowLotus, other.ShowSettings, other.ShowTopBadges, other.SortingOrder) { }

    public bool ShowCoin { get; }
    public bool ShowLife { get; }
    public bool ShowLotus { get; }
    public bool ShowSettings { get; }
    public bool ShowTopBadges { get; }
    public int SortingOrder { get; set; }

    public static CurrencyPanelVisibility HiddenVisibility() => new();
}

/// <summary>The record of a screen's template. Each reader gets a copy of its own.</summary>
public sealed class CurrencyPanelVisibilitySO(CurrencyPanelVisibility currencyPanelVisibility)
{
    public CurrencyPanelVisibility CurrencyPanelVisibility => new(currencyPanelVisibility);
}
