namespace Nelvora.Game.Screens.Sorting;

/// <summary>Something below a <see cref="SortOrderGroup"/> that is sorted with its screen.</summary>
public class SortOrderElement : Component
{
    /// <summary>How far above the screen's own order.</summary>
    public int localSortOrder;

    public void UpdateSortOrder(SortOrderGroup group) => SetSortOrder(localSortOrder + group.sortOrder);

    public virtual void SetSortOrder(int sortOrder) { }

    /// <summary>Sorts an object through a canvas of its own.</summary>
    protected static void Sort(SceneObject drawn, int order)
    {
        var canvas = drawn.GetOrAdd<Canvas>();
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.ScreenSpaceUI;
        canvas.Order = order;
    }
}
