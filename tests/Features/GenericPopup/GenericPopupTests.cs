/*
 * Plays backend events that open a popup and follows the popup until it closes, both on the screen
 * and through the signals it sends. EventGame.Change moves an event on by name to begin, show or
 * end, and Hear collects the signals in _heard, whose order the first test compares. The second
 * test checks only where the popup's button leads.
 */
using Modules.GenericPopup.Runtime;
using Modules.GenericPopup.Runtime.Signals;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.Common;

namespace Nelvora.Features.Tests.GenericPopup;

public sealed class GenericPopupTests() : FeatureTests(typeof(GenericPopupView).Assembly)
{
    private readonly List<string> _heard = [];

    [Fact]
    public void ThePopupComesInTheLookAndWordsOfTheBackendAndStaysWithinReach()
    {
        using var events = new EventGame();
        events.Change("newcomers", "begin");
        // Counts the looks so that show is sent on the first and then on every twentieth. As each
        // look runs the game for 0.5, at least 10 pass between two calls.
        var looks = 0;
        events.Until(() =>
        {
            // The game gets the event only after a while. From then on, each call would open another popup.
            if (looks++ % 20 == 0)
                events.Change("newcomers", "show");
            events.Game.Host.Run(0.5f);
            return events.Finger.Sees("Welcome!") && events.Finger.Sees("NEWCOMERS_BUTTON");
        });
        events.Game.Host.Run(1);
        // The event has no end date.
        Assert.DoesNotContain(
            events.Game.Host.World.FindAll<GenericPopupView>()[0].SceneObject.GetAllInChildren<TimerView>(),
            static clock => clock.SceneObject.Active);

        Hear();
        events.Finger.Tap("NEWCOMERS_BUTTON");
        events.Until(() => !events.Finger.Sees("Welcome!"));
        // One tap gives three signals, in this order: the button, the closing by the user, and the
        // closing with its reason.
        Assert.Equal(["Main_button", "by user", "User"], _heard);

        events.Restart();
        // After a restart the popup can be opened again from its icon. Nobody listens during this
        // round, as Hear is called only later.
        events.Tap(nameof(GenericPopupIcon));
        events.Until(() => events.Finger.Sees("Welcome!"));
        events.Finger.Tap("NEWCOMERS_BUTTON");
        events.Until(() => !events.Finger.Sees("Welcome!"));
        events.Change("newcomers", "show");
        events.Until(() => events.Finger.Sees("Welcome!"));
        // Drops what the first round left, so that the last check sees only the closing by the
        // backend.
        _heard.Clear();
        Hear();
        events.Change("newcomers", "end");
        events.Until(() => !events.Finger.Sees("Welcome!") && !events.Finger.Sees(nameof(GenericPopupIcon)));
        // When the event ends, the popup closes with the reason Other. No button and no closing by
        // the user may be reported.
        Assert.Equal(["Other"], _heard);
    }

    /// <summary>Must be called after each restart, since listeners end with the game.</summary>
    private void Hear()
    {
        var listeners = new Listeners();
        listeners.Listen<GenericPopupButtonClickedSignal>((GenericPopupButtonClickedSignal.Payload clicked) => _heard.Add(clicked.ClickedButton));
        listeners.Listen<GenericPopupClosedSignal>((Reason reason, string _) => _heard.Add($"{reason}"));
        listeners.Listen<GenericPopupClosedByUserSignal>((GenericPopupClosedByUserSignal.Payload _) => _heard.Add("by user"));
    }

    [Fact]
    public void NewPicturesLeadToWhereThePlayerChoosesOne()
    {
        using var events = new EventGame();
        events.Change("newFaces", "begin");
        events.Until(() =>
        {
            events.Change("newFaces", "show");
            events.Game.Host.Run(0.5f);
            return events.Finger.Sees("New faces!");
        });
        events.Game.Host.Run(1);
        events.Finger.Tap("Choose now");
        // The button must lead to the profile, and not merely close the popup.
        events.Until(() => events.Finger.Sees("Your profile"));
    }
}
