/*
 * Lets callers set the sort order of a canvas, particles, a picture, a skeleton figure or water
 * through one base type. Each class only finds the scene object of its visual and passes it with
 * the order to the inherited Sort.
 */
using Nelvora.Engine.Particles;

namespace Nelvora.Game.Screens.Sorting;

/// <summary>For a canvas.</summary>
public class SortOrderCanvasElement(Canvas canvas) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder)
    {
        // Sorting a canvas also turns it on if it was off; the other classes don't do this
        // themselves.
        canvas.Enabled = true;
        Sort(canvas.SceneObject, sortOrder);
    }
}

/// <summary>For particles.</summary>
public class SortOrderParticleElement(ParticleSystem particleSystemRenderer) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(particleSystemRenderer.SceneObject, sortOrder);
}

/// <summary>For a picture.</summary>
public class SortOrderSpriteElement(Image sprite) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(sprite.SceneObject, sortOrder);
}

/// <summary>For figures that move by a skeleton: all their parts together.</summary>
public class SortOrderSkeletonElement(SceneObject meshRenderer) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(meshRenderer, sortOrder);
}

/// <summary>For water.</summary>
public class SortOrderStylizedWaterElement(Graphic meshRenderer) : SortOrderElement
{
    public override void SetSortOrder(int sortOrder) => Sort(meshRenderer.SceneObject, sortOrder);
}
