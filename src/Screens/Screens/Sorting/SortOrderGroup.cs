/*
 * Sorts the parts of a screen by adding each part's own offset to a common order. Initialize
 * stores the default order and applies it. Each pass gathers the elements again, so parts added
 * since the last one are included.
 */
namespace Nelvora.Game.Screens.Sorting;

/// <summary>Keeps particles, sprites and canvases within a screen at the screen's own order.</summary>
public class SortOrderGroup : Component
{
    public int sortOrder { get; private set; }
    public int defaultSortOrder { get; private set; }
    public List<SortOrderElement> sortOrderElements { get; } = [];

    public void Initialize(int sortingOrder)
    {
        SetDefaultSortOrder(sortingOrder);
        UpdateAllSortOrderElements();
    }

    public void SetDefaultSortOrder(int defaultSortOrder) => this.defaultSortOrder = defaultSortOrder;

    public void UpdateAllSortOrderElements() => UpdateAllSortOrderElements(defaultSortOrder);

    public void UpdateAllSortOrderElements(int sortOrder)
    {
        Collect(includeInactive: true);
        // Set before the loop, because elements read it back from the group: with 200 here, an
        // element whose localSortOrder is 3 gets 203.
        this.sortOrder = sortOrder;
        foreach (var element in sortOrderElements)
            element.UpdateSortOrder(this);
    }

    /// <summary>Returns all active parts to the screen's own order.</summary>
    public void ReturnToDefault()
    {
        // Inactive parts are left out and keep the order they had.
        Collect(includeInactive: false);
        foreach (var element in sortOrderElements)
            element.SetSortOrder(defaultSortOrder);
    }

    private void Collect(bool includeInactive)
    {
        sortOrderElements.Clear();
        SceneObject.GetAllInChildren(sortOrderElements, includeInactive);
    }
}
