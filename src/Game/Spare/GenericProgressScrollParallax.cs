using Nelvora.Game.Presentation.ProgressBars;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Lets a bar follow how far a view was scrolled: a landscape behind it, for example.</summary>
public sealed class GenericProgressScrollParallax(ProgressBarComponent scrollBarComponent, ScrollView scrollRect) : Component
{
    protected override void OnWake()
    {
        scrollRect.Moved += Follow;
        AtEnd(() => scrollRect.Moved -= Follow);
    }

    /// <summary>From the beginning of the track: at the bottom, or at the left.</summary>
    private void Follow(Vector2 _)
    {
        if (!scrollBarComponent.Alive())
            return;
        var place = scrollRect.NormalizedPosition;
        scrollBarComponent.SetProgress(scrollRect.IsVertical ? 1 - place.Y : place.X, 0, 1);
    }
}
