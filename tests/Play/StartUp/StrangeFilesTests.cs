using Data.DataBaseNS;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Tests.StartUp;

/// <summary>Files in the player's folder may come from a damaged disk or another version, or may have been edited.</summary>
public sealed class StrangeFilesTests
{
    private const string Reports = "Reports/Coralogix/CoralogixReports.json";

    /// <summary>Most games end without writing these files.</summary>
    private static readonly string[] Rare =
        ["LevelSnapshot.bin", "outside.json", Reports, "ONETRUST_SDK/ACTIVE_PROFILE/profile.json", "FileSystemCache/en.json"];

    private static readonly string[] Contents = ["null", """{"a":null}""", "[null]", """{"a":{"b":[1]}}""", "7", "", "no JSON"];

    /// <summary>Damages all files at once, except for the player's preferences. Unfinished writes are there, too.</summary>
    [Fact]
    public void TheGameStartsWithAnyContentInItsFiles()
    {
        using var backend = new TestBackend();
        using var game = new WholeGame(static () => PlayerData.Progress = 30) { Backend = backend.Address };
        game.OpenLobby();
        game.Host.Run(5);
        foreach (var file in Rare)
            AtomicFile.Write(game.PathOf(file), "");
        foreach (var content in Contents)
        {
            game.End();
            foreach (var file in Directory.GetFiles(game.PathOf(""), "*", SearchOption.AllDirectories)
                .Where(static file => Path.GetFileName(file)[0] != '.' && !file.Contains("preferences")))
            {
                File.WriteAllText(file, content);
                File.WriteAllText(file + ".tmp", content);
            }
            game.OpenLobby();
            Assert.Equal(30, PlayerData.Progress);
            // The game may log that a file has the wrong content, but no other errors.
            game.Errors.RemoveAll(static error => error.StartsWith("caught Newtonsoft.Json.Json", StringComparison.Ordinal));
        }
    }

    /// <summary>Without a connection, the report waits there.</summary>
    [Fact]
    public void ThatReportsOfErrorsCantBeReadIsReportedItself()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 30);
        AtomicFile.Write(game.PathOf(Reports), "no JSON");
        game.OpenLobby();
        Assert.Contains("can't be read", File.ReadAllText(game.PathOf(Reports)));
    }
}
