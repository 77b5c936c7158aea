using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Shows the time for a level and the prize for a win.</summary>
internal static class LevelFacts
{
    private const float Height = 104;

    /// <summary>Puts each part on a plate of its own.</summary>
    public static SceneObject Chip(params ReadOnlySpan<SceneObject> parts)
    {
        var chip = Card(Dark, 0, Height);
        foreach (var part in parts)
            chip.Add(part);
        chip.Add(new LayoutGroup { Flow = Flow.Row, Gap = new Vector2(12), Padding = new Margins(24, 14, 28, 14), FitsWidth = true });
        return chip;
    }
}
