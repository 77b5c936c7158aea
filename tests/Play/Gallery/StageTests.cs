/*
 * Plays the trick stages in the whole game and reads the result from the screen. Each stage's name
 * becomes a test case of its own, so a new stage is covered as soon as it is listed in
 * TrickStages.
 */
using Nelvora.Game.Gallery;

namespace Nelvora.Game.Tests.Gallery;

public sealed class StageTests
{
    public static TheoryData<string> Tricks => [.. TrickStages.Names];

    /// <summary>Nothing is missing in the stage, and every lock can be opened.</summary>
    [Theory, MemberData(nameof(Tricks))]
    public void TheHandWinsEveryTrick(string name)
    {
        using var game = new WholeGame();
        game.Start(TrickStages.Find(name));
        game.Until(() => game.Finger.Sees("Level won!"));
    }

    [Fact]
    public void TheSignNamesTheLevelThatIsPlayed()
    {
        using var game = new WholeGame();
        game.Start(TrickStages.Find("level_12"));
        // Waits for any level sign first, so a wrong number fails at the assertion below and not
        // as a wait without end.
        game.Until(() => game.Finger.Texts().Any(static text => text.StartsWith("Level ")));
        Assert.True(game.Finger.Sees("Level 12"));
    }
}
