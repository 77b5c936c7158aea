/*
 * Keeps a list of the graphics below its object and switches, tints, fades or sorts them together.
 * The list is taken on wake and by ReDetectSpriteRenderers; graphics added since then are left out
 * until it runs again. Fades are kept in tweens so that a new alpha or fade can end them first.
 */
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby;

/// <summary>Treats all pictures and texts below it that are sorted apart as one.</summary>
public sealed class SpriteRendererGroup : Component
{
    private const float FadeSeconds = 1;

    private readonly List<Graphic> _drawn = [];
    private readonly List<Movement> tweens = [];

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

    public void SetAlpha(float alpha)
    {
        EndFades();
        foreach (var graphic in _drawn)
            graphic.Tint = graphic.Tint with { A = alpha };
    }

    public void FadeIn()
    {
        // SetAlpha also ends the running fades, so there is no separate call for it here.
        SetAlpha(0);
        FadeTo(1);
    }

    public void FadeOut()
    {
        EndFades();
        FadeTo(0);
    }

    /// <summary>Lifts each by the order, above what it has already. Texts that were off are seen again.</summary>
    public void SetSpriteOrders(string sortingLayerName, int order)
    {
        foreach (var graphic in _drawn)
        {
            if (graphic is Text)
                graphic.Enabled = true;
            // Adding keeps the graphics' order among themselves: 3 and 5 lifted by 100 become 103
            // and 105.
            var canvas = graphic.SceneObject.GetOrAdd<Canvas>();
            (canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, sortingLayerName, canvas.Order + order);
        }
    }

    protected override void OnWake() => ReDetectSpriteRenderers();

    private void FadeTo(float alpha)
    {
        foreach (var graphic in _drawn)
            tweens.Add(graphic.FadeTo(alpha, FadeSeconds));
    }

    private void EndFades()
    {
        foreach (var tween in tweens)
            tween.Complete();
        tweens.Clear();
    }
}
