using System.Numerics;
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>
/// Grounds of any outline. They must not look like things to swallow: what is only a colour is pale, fades out towards its edge and shows brush strokes.
/// Each has a fine pattern of its own, so that none is bare from near by.
/// </summary>
public static class PaintedGrounds
{
    private static readonly Dictionary<string, (GroundPattern Pattern, (Color Colour, float Narrower)[] Layers)> All = new()
    {
        ["road"] = (GroundPattern.Plain, Layers(("FFF7E6", 0), ("8A8CA6", 0.24f))),
        ["path"] = (GroundPattern.Sand, Layers(("F6E3B4", 0), ("F0D79C", 0.4f))),
        ["plaza"] = (GroundPattern.Sand, Layers(("F6E3B4", 0), ("F0D79C", 0.44f))),
        ["pond"] = (GroundPattern.Ripples, Layers(("F3E3B0", 0), ("58CBE0", 0.56f), ("72D8E9", 2.2f))),
        ["frozen pond"] = (GroundPattern.Stars, Layers(("FFFFFF", 0), ("9CD8F5", 0.56f), ("B4E2F8", 2.2f))),
        ["mint pond"] = (GroundPattern.Sand, Paint("97E2C8")),
        ["cocoa"] = (GroundPattern.Ripples, Paint("8A5A3C")),
        ["chocolate"] = (GroundPattern.Sand, Paint("8A5A3C")),
        ["flower bed"] = (GroundPattern.Tufts, Layers(("F6EFE2", 0), ("8FCB5C", 0.4f), ("A7DB6E", 2.2f))),
        ["soil"] = (GroundPattern.Dabs, Paint("B98A60")),
        ["tulips"] = (GroundPattern.Dabs, Paint("F79A9D")),
        ["corn"] = (GroundPattern.Dabs, Paint("F9D469")),
        ["lavender"] = (GroundPattern.Dabs, Paint("BBA0F0")),
        ["coal"] = (GroundPattern.Stars, Paint("535F8E")),
        ["night"] = (GroundPattern.Stars, Layers(("FFD968", 0), ("D9A2FF", 0.32f), ("A867F7", 0.8f), ("8444E6", 1.9f), ("6C2FD0", 3.6f))),
        ["timber"] = (GroundPattern.Plain, Layers(("6B3F22", 0), ("A5683C", 0.34f), ("B5764A", 0.72f))),
        ["snow"] = (GroundPattern.Stars, Layers(("C6DCF3", 0), ("E3EFFB", 0.3f), ("FAFDFF", 0.8f))),
        ["lawn"] = (GroundPattern.Tufts, Layers(("9EDB6C", 0), ("A7E074", 0.8f))),
        ["sea"] = (GroundPattern.Ripples, Layers(("EBCF92", 0), ("FFFFFF", 0.45f), ("A5EAF3", 0.75f), ("7FDDEC", 1.9f), ("62CFE4", 3.6f))),
    };

    public static IEnumerable<string> Names => All.Keys;

    /// <param name="outline">Of what is so much narrower than the whole; nothing where it would be too narrow.</param>
    public static void Lay(MeshBuilder m, string name, Func<float, Vector2[]?> outline) => Rugs.Ground(m, outline, All[name].Pattern, All[name].Layers);

    public static Color Paler(Color colour, float share) => Color.Lerp(colour, Color.White, share);

    private static (Color Colour, float Narrower)[] Paint(string hex) =>
        [(Paler(Color.Hex(hex), 0.5f), 0), (Paler(Color.Hex(hex), 0.22f), 0.25f), (Color.Hex(hex), 0.7f)];

    private static (Color Colour, float Narrower)[] Layers(params (string Hex, float Narrower)[] layers) => [.. layers.Select(static layer => (Color.Hex(layer.Hex), layer.Narrower))];
}
