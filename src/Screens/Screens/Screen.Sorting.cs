using Nelvora.Game.Screens.Sorting;

namespace Nelvora.Game.Screens;

public abstract partial class Screen
{
    protected SortOrderGroup? sortOrderGroup;

    /// <summary>What the currency panel shows over this screen. If null, the panel doesn't change.</summary>
    protected CurrencyPanelVisibilitySO? currencyPanelVisibilitySO;

    private CurrencyPanelVisibility? lastCurrencyPanelVisibility;

    private static ICurrencyPanel? CurrencyPanel => UIContainer.Instance?.GetCurrencyContainer();

    public void SetSortingOrder(int sortingOrder)
    {
        canvas.Enabled = true;
        canvas.OverrideSorting = true;
        if (!ApplyCustomSortOrder())
        {
            canvas.Layer = SortingLayers.ScreenSpaceUI;
            canvas.Order = sortingOrder;
        }
        InitializeSortingOrderGroup(canvas.Order);
        // The opening that follows shows it.
        canvas.Enabled = false;
    }

    /// <summary>True keeps the layer and order that the screen has from its template.</summary>
    protected virtual bool ApplyCustomSortOrder() => false;

    public void InitializeSortingOrderGroup(int sortingOrder)
    {
        sortOrderGroup = SceneObject.Get<SortOrderGroup>();
        sortOrderGroup?.Initialize(sortingOrder);
    }

    public void UpdateAllSortOrderElements() => sortOrderGroup?.UpdateAllSortOrderElements();

    public void SetCurrencyPanelVisibility()
    {
        if (currencyPanelVisibilitySO == null || CurrencyPanel is not { } panel)
            return;
        ShowPanel(panel, currencyPanelVisibilitySO.CurrencyPanelVisibility);
        panel.ActivateCurrencyContainer();
        panel.ActivateLayout();
    }

    /// <summary>The panel keeps what it shows and only moves in front of this screen.</summary>
    public void SetCurrencyPanelVisibilityDirectly()
    {
        if (CurrencyPanel is { } panel)
            ShowPanel(panel, panel.CurrencyPanelVisibility);
    }

    public void RollBackCurrencyPanelVisibility()
    {
        if (lastCurrencyPanelVisibility == null || CurrencyPanel is not { } panel)
            return;
        panel.CurrencyPanelVisibility = lastCurrencyPanelVisibility;
        lastCurrencyPanelVisibility = null;
    }

    private void ShowPanel(ICurrencyPanel panel, CurrencyPanelVisibility visibility)
    {
        lastCurrencyPanelVisibility ??= panel.CurrencyPanelVisibility;
        visibility.SortingOrder = canvas.Order + 1;
        panel.CurrencyPanelVisibility = visibility;
    }
}
