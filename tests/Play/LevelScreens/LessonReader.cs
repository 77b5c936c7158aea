using Nelvora.Game.Autoplay;

namespace Nelvora.Game.Tests.LevelScreens;

internal static class LessonReader
{
    /// <summary>Taps through the tutorials until the level can be played.</summary>
    public static void ReadLessons(this WholeGame game)
    {
        for (var i = 0; i < 20 && !LevelHand.SeesTheBoard(); i++)
        {
            _ = game.Finger.TryTap("Tap to go on") || game.Finger.TryFollow("hand");
            game.Host.Run(1);
        }
        Assert.True(LevelHand.SeesTheBoard());
    }
}
