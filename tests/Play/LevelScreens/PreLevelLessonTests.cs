/*
 * Plays the whole game with three levels won and checks that the pre-level lesson can't be closed
 * until its item is tapped, and that it stays away after the game is ended and opened again.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class PreLevelLessonTests
{
    private const string Words = "Lightning makes your hole start bigger. Tap it!";

    [Fact]
    public void LightningIsExplainedOnceBeforeItsLevelAlsoAfterARestart()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 3);
        game.OpenLobby();
        game.Finger.Tap("Play");
        game.Until(() => game.Finger.Sees(Words));
        game.Host.Run(1);
        Assert.False(game.Finger.TryTap("close"));
        game.Finger.Tap("Lightning");
        game.Host.Run(1);
        Assert.False(game.Finger.Sees(Words));
        Assert.True(game.Finger.Sees("check"));

        game.End();
        game.OpenLobby();
        game.Finger.Tap("Play");
        game.Host.Run(3);
        // The item itself is still offered, so only the lesson is gone.
        Assert.True(game.Finger.Sees("Lightning"));
        Assert.False(game.Finger.Sees(Words));
        Assert.Empty(game.Errors);
    }
}
