using Nelvora.Engine.Drawing;
using Newtonsoft.Json;

namespace Nelvora.Engine.Views;

/// <summary>A look from outside: it names a registered template and what is different in it. Data, never code.</summary>
public sealed record BundleEntry(
    string Template,
    Dictionary<string, string>? Pictures = null,
    Dictionary<string, string>? Texts = null,
    Dictionary<string, float>? Numbers = null)
{
    /// <summary>Finds the bundle's own pictures. The game's are always known.</summary>
    [JsonIgnore]
    public Func<string, Sprite?> FindPicture { get; init; } = static _ => null;

    /// <summary>A number that the template asks for.</summary>
    public float Number(string name, float usual) => Numbers?.GetValueOrDefault(name, usual) ?? usual;
}

public sealed record Bundle(Dictionary<string, BundleEntry> Entries);
