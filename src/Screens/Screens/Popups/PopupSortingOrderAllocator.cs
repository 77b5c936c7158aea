namespace Modules.UI.DynamicPopupModule.Scripts.Service;

/// <summary>Each popup is in front of those that are open. When all are closed, the order starts again.</summary>
public sealed class PopupSortingOrderAllocator : IPopupSortingOrderAllocator
{
    private int _openedPopupsCount, _lastSortingOrderIndex;

    public int GetSortingOrder() => _lastSortingOrderIndex++;
    public void OnPopupOpened() => _openedPopupsCount++;

    public void OnPopupClosed()
    {
        if (--_openedPopupsCount == 0)
            _lastSortingOrderIndex = 0;
    }
}
