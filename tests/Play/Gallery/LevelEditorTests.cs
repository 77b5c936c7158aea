/*
 * Follows a developer through the level editor: choosing a level from the list, losing, reviving
 * and winning it in the real game, and coming back to the list. The game's files go to a temporary
 * folder that already holds another player's progress, which must not decide what is played. Waits
 * on texts and on the level's state lead from one step to the next.
 */
using Core.Event;
using Nelvora.Core;
using Nelvora.Core.Files;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.GameLoop;
using Nelvora.Game.StartUp;
using Utilies;

namespace Nelvora.Game.Tests.Gallery;

public sealed class LevelEditorTests
{
    [Fact]
    public void ALevelIsTriedInTheRealGameAndThenTheListIsBack()
    {
        GameParts.MakeKnown();
        var folder = Directory.CreateTempSubdirectory("editor");
        // A player at a higher level has played here, and the backend has sent the next levels for that player.
        File.WriteAllText(
            Path.Combine(folder.CreateSubdirectory("OfflineData").FullName, "LevelStateData.json"),
            """{ "ProgressionLevels": [{ "LevelIndex": 20 }] }""");
        // The host must be disposed before the folder is deleted, as it works with files in there.
        using (var host = new GameHost())
        {
            host.Failed += Log.Exception;
            host.Part<GameFolders>().Use(folder.FullName);
            _ = host.Part<Pointer>();
            var finger = new Finger(host);
            LevelEditor.Start(host);
            host.WaitFor(() => finger.Texts().Any(static text => text.StartsWith("7 ")));
            finger.Tap(finger.Texts().First(static text => text.StartsWith("7 ")));
            host.WaitFor(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
            host.Run(3);
            // Progress counts from zero, so the entry "7 " gives 6. The stored file speaks of
            // level 20, which must not win over the choice.
            Assert.Equal(6, Data.DataBaseNS.PlayerData.Progress);

            LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.BOMB, 0, 0, 0));
            host.Run(3);
            // Losing must not end the trial: the flag has to hold, so that the level can be
            // revived and won.
            Assert.True(LevelEditorBootstrap.EditorLevelTest);
            LevelManager.Instance!.LevelRevive(new LevelReviveParams(FailReason.BOMB));

            LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
            host.WaitFor(() => finger.Sees("Welcome back"));
            Assert.Null(NelvoApplication.RootContext);
            // Waits for file work that is still under way, which could otherwise meet a folder
            // that is being deleted.
            host.Finish(FileSystemUtility.Settle());
        }
        TemporaryFolder.Delete(folder.FullName);
    }
}
