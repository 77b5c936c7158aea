namespace Nelvora.Features.Tests.TwoGames;

public sealed class PartnerLessonTests
{
    /// <summary>Otherwise its hand would point at an entry that is no longer in the menu.</summary>
    [Fact]
    public void ALessonEndsWithItsEvent()
    {
        using var events = new EventGame(level: 51);
        // The tutorial comes only on a return without other news.
        for (var levels = 0; levels < 4 && !IsShown(); levels++)
        {
            events.WinLevel();
            var enough = events.Game.Host.Clock.Now + 8;
            events.TapUntil(() => IsShown() || events.Game.Host.Clock.Now > enough, "Tap to open", "Tap to collect", "Tap to go on", "hand", "OK");
        }
        Assert.True(IsShown());
        events.Change("partners", "delete");
        events.Until(() => !IsShown());

        bool IsShown() => events.Finger.Sees("Play with a friend, and both of you win more. Open the menu!");
    }
}
