using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Engine;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Reads the lists beside the level files, for the game and the backend. Only these lists hold the levels' time limits.</summary>
public static class LevelList
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    public static (int Clock, bool IsBonus) Find(string folder, int level)
    {
        var board = BoardOf(JObject.Parse(File.ReadAllText(FileFor(folder, level))), level)
            ?? throw new BadInputException($"there is no level {level}");
        return ((int)board["duration"]!, (bool)board["isBonusLevel"]!);
    }

    public static int CountIn(string folder) => ((JArray)JObject.Parse(File.ReadAllText(FileFor(folder, 1)))["levelData"]!).Count;

    public static void SetClock(string folder, int level, int seconds) => Change(folder, level, list => BoardOf(list, level)!["duration"] = seconds);

    /// <summary>Enters a level in the list. Its clock stays as it is, since the exam sets that.</summary>
    public static void Enter(string folder, int number, HoleGameLevelData level, bool isBonus) => Change(folder, number, list =>
    {
        var old = BoardOf(list, number);
        var board = new JObject
        {
            ["levelId"] = $"Level_{number}",
            ["assetPath"] = $"levels/{LevelBook.FileOf(number)}",
            ["uniqTileCount"] = level.Goals.Count,
            ["goals"] = new JArray(level.Goals.Select(static goal => new JObject { ["name"] = goal, ["maxDepth"] = 0 })),
            ["duration"] = old?["duration"] ?? LevelClocks.Longest,
            ["isBonusLevel"] = isBonus,
        };
        if (old != null)
        {
            old.Replace(board);
            return;
        }
        // Levels are played in the order of the list, so insert this one at its place.
        var levels = (JArray)list["levelData"]!;
        levels.Insert(levels.TakeWhile(other => NumberOf(other) < number).Count(), new JObject { ["uniqTileBoardModels"] = new JArray(board) });
    });

    private static int NumberOf(JToken level) => int.Parse(((string)level["uniqTileBoardModels"]![0]!["levelId"]!)["Level_".Length..]);

    private static string FileFor(string folder, int level) => Path.Combine(folder, level >= LevelBook.FirstDaily ? "daily.json" : "catalogue.json");

    private static JToken? BoardOf(JObject list, int level) => list.SelectToken($"levelData[*].uniqTileBoardModels[?(@.levelId == 'Level_{level}')]");

    /// <summary>Changes one level's entry. Several exams may do so at once.</summary>
    private static void Change(string folder, int level, Action<JObject> change)
    {
        FileStream? opened = null;
        if (!SpinWait.SpinUntil(() => TryOpen(FileFor(folder, level), out opened), Patience))
            throw new BadInputException($"somebody else holds {FileFor(folder, level)}");
        using var file = opened!;
        var list = JObject.Parse(new StreamReader(file).ReadToEnd());
        change(list);
        file.SetLength(0);
        using var writer = new StreamWriter(file);
        writer.Write(list.ToString());
    }

    private static bool TryOpen(string path, out FileStream? file)
    {
        try
        {
            file = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException) when (File.Exists(path))
        {
            file = null;
            return false;
        }
    }
}
