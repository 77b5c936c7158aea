namespace Nelvora.Features.Tests.TwoGames;

public sealed class PartnerLessonTests
{
    /// <summary>Its hand would point at an entry that the menu has no more.</summary>
    [Fact]
    public void ALessonEndsWithItsEvent()
    {
        using var events = new EventGame(level: 21);
        // It comes when nothing else has met the player on his way home.
        for (var levels = 0; levels < 4 && !IsShown(); levels++)
        {
            events.WinLevel();
            var enough = events.Game.Host.Clock.Now + 8;
            events.TapUntil(() => IsShown() || events.Game.Host.Clock.Now > enough, "Tap to open", "Tap to collect", "Tap to go on", "Not now", "OK");
        }
        Assert.True(IsShown());
        events.Change("partners", "delete");
        events.Until(() => !IsShown());

        bool IsShown() => events.Finger.Sees("Play with a friend, and both of you win more. Open the menu!");
    }
}
