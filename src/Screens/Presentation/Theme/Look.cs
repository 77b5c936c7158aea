using Nelvora.Engine;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>How a button, a card or a bar is coloured: its face from top to bottom, the side below it, and its rim.</summary>
public sealed record Look(string Name, Color Top, Color Bottom, Color Depth, Color Rim)
{
    /// <summary>A picture on both ends of its ribbons, drawn for the left one.</summary>
    public string? Ornament { get; init; }

    /// <summary>The colour of its text, if that isn't white.</summary>
    public Color? Letters { get; init; }

    /// <summary>Dark words are read on it without an outline.</summary>
    public bool IsPale { get; } = 0.3f * Bottom.R + 0.59f * Bottom.G + 0.11f * Bottom.B > 0.8f;

    /// <summary>White letters are readable on such a ground, even small ones.</summary>
    public bool IsDeep { get; } = 0.21f * Bottom.R * Bottom.R + 0.72f * Bottom.G * Bottom.G + 0.07f * Bottom.B * Bottom.B < 0.21f;

    public static Look Of(string name, string top, string bottom, string depth, string rim) =>
        new(name, Color.Hex(top), Color.Hex(bottom), Color.Hex(depth), Color.Hex(rim));
}
