namespace Nelvora.Game.HoleGame.Composing;

/// <summary>
/// A level as its designer draws it, far rows first. docs/levels.md tells how; the signs of the map, where a cell is filled by itself:
/// "A" the first goal, "B" the second, a size from 0 to 8 something else that large, a letter of <see cref="Scenes"/>, "." free floor,
/// "@" the start, a blank water; "#" something as large and "*" a goal as large as the way there lets the hole grow;
/// four cells of 8 or <see cref="Picture"/> are one. The second map says what lies over the floor.
/// </summary>
public sealed record LevelPlan(string Name, string Floor, string Cast, string Goals, string Map)
{
    public const char Picture = 'G', FirstGoal = 'A', LastGoal = 'F', Open = '#', AnyGoal = '*';

    /// <summary>An <see cref="Overview"/> for boards of any shape.</summary>
    public const float AllOfIt = 2;

    /// <summary>m mud, i ice, &lt; &gt; ^ v belts, o a belt in a circle, P a platform and p its way, A to B gates, C to D chests.</summary>
    public string Over { get; init; } = "";

    /// <summary>What opens each gate and chest: "A 12 apple, C 8 donut gives 10 gift 5 duck".</summary>
    public string Locks { get; init; } = "";

    /// <summary>Grounds and things wherever the designer wants them: see <see cref="Composing.Drawing"/>. Then no rugs are strewn.</summary>
    public string Drawing { get; init; } = "";
    public bool IsBonus { get; init; }
    public int Format { get; init; } = 2;

    /// <summary>From how far away the board is seen before the first touch: 0 as near as afterwards, and never farther than shows all of it.</summary>
    public float Overview { get; init; }

    public string[] GoalIds => Goals.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    public string[] CastIds => Cast.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    public string[] Rows => Map.Split('\n');
    public string[] OverRows => Over.Length == 0 ? [] : Over.Split('\n');
}
