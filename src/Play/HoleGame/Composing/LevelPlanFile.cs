using System.Globalization;
using Nelvora.Engine;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Reads a plan as designers write it: a few words about the level, then its map and what is drawn onto it.</summary>
public static class LevelPlanFile
{
    private static readonly string[] Parts = ["map", "over", "locks", "drawing"];

    public static LevelPlan Read(string file)
    {
        try
        {
            return Parse(File.ReadAllText(file));
        }
        catch (FormatException error)
        {
            throw new BadInputException($"{file}: {error.Message}", error);
        }
    }

    public static LevelPlan Parse(string text)
    {
        var (parts, part) = (Parts.ToDictionary(static name => name, static _ => new List<string>()), (List<string>?)null);
        var plan = new LevelPlan("", "grass", "", "");
        foreach (var line in text.ReplaceLineEndings("\n").Split('\n'))
        {
            if (parts.TryGetValue(line, out var begun))
                part = begun;
            else if (part != null)
                part.Add(line.TrimEnd());
            else if (line.Split("//")[0].Trim() is { Length: > 0 } words)
                plan = Take(plan, words.Split(' ', 2) is [var name, var value] ? (name, value.Trim()) : (words, ""));
        }
        string Of(string name) => string.Join('\n', parts[name]).TrimEnd();
        return Of("map").Count('@') == 1
            ? plan with
            {
                Map = Of("map"),
                Over = Of("over"),
                Locks = Of("locks").Replace("\n", ", ", StringComparison.Ordinal),
                Drawing = Of("drawing"),
            }
            : throw new FormatException("the map needs one @, where the hole starts");
    }

    private static LevelPlan Take(LevelPlan plan, (string Name, string Value) word) => word.Name switch
    {
        "name" => plan with { Name = word.Value },
        "floor" => plan with { Floor = word.Value },
        "goals" => plan with { Goals = word.Value },
        "format" => plan with { Format = (int)Number(word) },
        "bonus" => plan with { IsBonus = true },
        _ => throw new FormatException($"\"{word.Name}\" is nothing that a plan tells"),
    };

    private static float Number((string Name, string Value) word) => float.TryParse(word.Value, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new FormatException($"\"{word.Name} {word.Value}\": this must be a number");
}
