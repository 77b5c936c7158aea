using Nelvora.Engine.Canvases;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Screens.Sorting;

/// <summary>Something below a <see cref="SortOrderGroup"/> that is sorted with its screen.</summary>
public class SortOrderElement : Component
{
    /// <summary>How far above the screen's own order.</summary>
    public int localSortOrder;

    public void UpdateSortOrder(SortOrderGroup group) => SetSortOrder(localSortOrder + group.sortOrder);

    public virtual void SetSortOrder(int sortOrder) { }

    /// <summary>Whatever is drawn is sorted by the canvas on its object.</summary>
    protected static void Sort(SceneObject drawn, int order)
    {
        var canvas = drawn.GetOrAdd<Canvas>();
        (canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, SortingLayers.ScreenSpaceUI, order);
    }
}

/// <summary>Unused. For a canvas.</summary>
public class SortOrderCanvasElement(Canvas canvas) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder)
    {
        canvas.Enabled = true;
        Sort(canvas.SceneObject, sortOrder);
    }
}

/// <summary>Unused. For particles.</summary>
public class SortOrderParticleElement(ParticleSystem particleSystemRenderer) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(particleSystemRenderer.SceneObject, sortOrder);
}

/// <summary>Unused. For a picture.</summary>
public class SortOrderSpriteElement(Image sprite) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(sprite.SceneObject, sortOrder);
}

/// <summary>Unused. For figures that move by a skeleton: all their parts together.</summary>
public class SortOrderSkeletonElement(SceneObject meshRenderer) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(meshRenderer, sortOrder);
}

/// <summary>Unused. For water.</summary>
public class SortOrderStylizedWaterElement(Graphic meshRenderer) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(meshRenderer.SceneObject, sortOrder);
}
