namespace Nelvora.Engine.Drawing;

/// <summary>A weight of the game's letters. The typefaces themselves follow from the characters.</summary>
public sealed record FontAsset(string Name, float Boldness)
{
    public static readonly FontAsset Regular = new("Regular", 0);
}

/// <summary>Typefaces of scripts that only some players read; the words are parts of their files' names.</summary>
public sealed record FallbackFont(string Name, params string[] Scripts)
{
    public static readonly FallbackFont Asian = new("Asian", "chinese", "japanese", "korean");
    public static readonly FallbackFont Arabic = new("Arabic", "arabic");
}
