/*
 * Collects the touchable graphics under a screen point by walking the tree of each sorted canvas,
 * with the point brought into the world by that canvas's own camera. FindAll starts Visit on each
 * canvas, and Visit hands down whether the groups so far let touches through. The list fills from
 * back to front, parents before children, and is reversed at the end.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Finds the part at a point of the screen.</summary>
public static class HitTest
{
    /// <summary>Finds all touchable graphics at this point, the front one first.</summary>
    public static void FindAll(Vector2 screen, List<Graphic> found)
    {
        found.Clear();
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        foreach (var canvas in renderer.SortedCanvases())
        {
            var point = renderer.CameraOf(canvas).ToWorld(screen);
            if (AreCanvasesOpenAbove(canvas.SceneObject))
                Visit(canvas.SceneObject, canvas, AreGroupsOpen(canvas.SceneObject), point, found);
        }
        found.Reverse();
    }

    private static void Visit(SceneObject node, Canvas group, bool isOpen, Vector3 point, List<Graphic> found)
    {
        if (!node.Active || node.Transform is not RectTransform rect)
            return;
        var canvas = node.Get<Canvas>();
        // A nested canvas with its own sorting is left out, as its graphics would otherwise get
        // the depth of the canvas around it.
        if (canvas != null && (!canvas.Enabled || !canvas.ReceivesInput || (canvas != group && canvas.OverrideSorting)))
            return;
        // Closed above stays closed unless this group blocks raycasts and also ignores its
        // parents. Closed branches are still walked, because a deeper group may open again.
        if (node.Get<CanvasGroup>() is { Enabled: true } fade)
            isOpen = fade.BlocksRaycasts && (isOpen || fade.IgnoreParentGroups);
        var isInside = rect.Contains(point);
        foreach (var component in node.Components)
        {
            // Outside the rectangle, a mask without an oval ends the branch; with no such mask,
            // children that stick out are still tried.
            if (isInside
                && isOpen
                && component is Graphic { RaycastTarget: true, IsActiveAndEnabled: true } graphic
                && graphic.Accepts(PointIn(rect, point)))
                found.Add(graphic);
            else if (!isInside && component is Mask { IsActiveAndEnabled: true, Oval: null })
                return;
        }
        for (var i = 0; i < node.ChildCount; i++)
            Visit(node.Child(i), group, isOpen, point, found);
    }

    private static Vector2 PointIn(RectTransform rect, Vector3 world)
    {
        var local = rect.ToLocal(world);
        return new Vector2(local.X, local.Y);
    }

    /// <summary>Returns true if no canvas or group above blocks touches.</summary>
    public static bool IsOpen(SceneObject node) => AreCanvasesOpenAbove(node) && AreGroupsOpen(node);

    private static bool AreGroupsOpen(SceneObject node) => CanvasGroup.AllAllow(node, static group => group.BlocksRaycasts);

    private static bool AreCanvasesOpenAbove(SceneObject node)
    {
        // Starts at the parent; Visit checks the node's own canvas.
        for (var step = node.Parent; step != null; step = step.Parent)
        {
            if (step.Get<Canvas>() is { } canvas && !(canvas.Enabled && canvas.ReceivesInput))
                return false;
        }
        return true;
    }
}
