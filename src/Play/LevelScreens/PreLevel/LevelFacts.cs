using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>What a level gives: its time, and what a win pays.</summary>
internal static class LevelFacts
{
    public const float Height = 92;

    /// <summary>One plate for all, as wide as what the level has of them.</summary>
    public static SceneObject Plate(params ReadOnlySpan<SceneObject> facts)
    {
        var plate = Card(Dark, 0, Height);
        foreach (var fact in facts)
            plate.Add(fact);
        plate.Add(new LayoutGroup { Flow = Flow.Row, Gap = new Vector2(44), Padding = new Margins(32, 14, 36, 14), FitsWidth = true });
        return plate;
    }
}
