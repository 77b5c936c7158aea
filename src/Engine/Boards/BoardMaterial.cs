namespace Nelvora.Engine.Boards;

/// <summary>How a surface is painted. The renderer can read further numbers by name.</summary>
public sealed class BoardMaterial(string name, params Paint[] paints)
{
    private readonly Dictionary<string, float> _numbers = [];

    public string Name => name;

    /// <summary>One paint, or several to choose from.</summary>
    public IReadOnlyList<Paint> Paints => paints;

    public BoardMaterial(BoardMaterial original) : this(original.Name, [.. original.Paints])
    {
        foreach (var (key, value) in original._numbers)
            _numbers.Add(key, value);
    }

    public void SetFloat(string key, float value) => _numbers[key] = value;
}
