using Nelvora.Engine;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>The lists beside the level files. Game and backend read the clocks there, and they stand nowhere else.</summary>
public static class LevelList
{
    private const int Patience = 10_000;

    public static (int Clock, bool IsBonus) Find(string folder, int level)
    {
        var board = BoardOf(JObject.Parse(File.ReadAllText(FileFor(folder, level))), level);
        return ((int)board["duration"]!, (bool)board["isBonusLevel"]!);
    }

    /// <summary>Several exams may do so at once.</summary>
    public static void SetClock(string folder, int level, int seconds)
    {
        FileStream? file = null;
        if (!SpinWait.SpinUntil(() => TryOpen(FileFor(folder, level), out file), Patience))
            throw new BadInputException($"{FileFor(folder, level)} is being used by others");
        using (file)
        {
            var list = JObject.Parse(new StreamReader(file!).ReadToEnd());
            BoardOf(list, level)["duration"] = seconds;
            file!.SetLength(0);
            using var writer = new StreamWriter(file);
            writer.Write(list.ToString());
        }
    }

    public static int CountIn(string folder) => ((JArray)JObject.Parse(File.ReadAllText(FileFor(folder, 1)))["levelData"]!).Count;

    private static string FileFor(string folder, int level) => Path.Combine(folder, level >= LevelBook.FirstDaily ? "daily.json" : "catalogue.json");

    private static JToken BoardOf(JObject list, int level) =>
        list.SelectToken($"levelData[*].uniqTileBoardModels[?(@.levelId == 'Level_{level}')]") ?? throw new BadInputException($"there is no level {level}");

    private static bool TryOpen(string path, out FileStream? file)
    {
        try
        {
            file = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            file = null;
            return false;
        }
    }
}
