namespace Nelvora.Engine.Views;

/// <summary>A look from outside: it names a registered template and what is different in it. Data, never code.</summary>
public sealed record BundleEntry(
    string Template,
    Dictionary<string, string> Pictures,
    Dictionary<string, string> Texts,
    Dictionary<string, float> Numbers);

public sealed record Bundle(Dictionary<string, BundleEntry> Entries);
