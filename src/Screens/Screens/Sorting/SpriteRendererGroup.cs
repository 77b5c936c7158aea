using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby;

/// <summary>Treats all pictures and texts below it that are sorted apart as one.</summary>
public sealed class SpriteRendererGroup : Component
{
    private readonly List<Graphic> _drawn = [];

    public void ReDetectSpriteRenderers()
    {
        _drawn.Clear();
        SceneObject.GetAllInChildren(_drawn);
    }

    public void SetEnabled(bool active)
    {
        foreach (var graphic in _drawn)
            graphic.Enabled = active;
    }

    /// <summary>Lifts each by the order, above what it has already.</summary>
    public void SetSpriteOrders(string sortingLayerName, int order)
    {
        foreach (var graphic in _drawn)
        {
            var canvas = graphic.SceneObject.GetOrAdd<Canvas>();
            (canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, sortingLayerName, canvas.Order + order);
        }
    }
}
