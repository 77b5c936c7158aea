namespace Nelvora.Game.HoleGame.Composing;

/// <summary>
/// A level as its designer draws it, far rows first; docs/levels.md tells how. On its map "." is land, "@" the start, and a blank water.
/// </summary>
public sealed record LevelPlan(string Name, string Floor, string Goals, string Map)
{
    /// <summary>A second map of what lies over the floor: see <see cref="Overlays"/>.</summary>
    public string Over { get; init; } = "";

    /// <summary>The goals and contents of gates and chests, such as "A 12 apple, C 8 donut gives 10 gift 5 duck".</summary>
    public string Locks { get; init; } = "";

    /// <summary>Grounds and things, wherever the designer wants them: see <see cref="Composing.Drawing"/>.</summary>
    public string Drawing { get; init; } = "";
    public bool IsBonus { get; init; }
    public int Format { get; init; } = 2;

    public string[] GoalIds => Goals.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    public string[] Rows => Map.Split('\n');
    public string[] OverRows => Over.Length == 0 ? [] : Over.Split('\n');

    /// <summary>Column and row on the map.</summary>
    public Vector2 Start => Array.FindIndex(Rows, static row => row.Contains('@')) is var row ? new Vector2(Rows[row].IndexOf('@'), row) : default;
}
