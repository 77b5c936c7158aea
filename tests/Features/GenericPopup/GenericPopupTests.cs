using Modules.GenericPopup.Runtime;
using Modules.GenericPopup.Runtime.Signals;
using Nelvora.Core.Signals;
using Nelvora.Game.Lobby.Icons;

namespace Nelvora.Features.Tests.GenericPopup;

public sealed class GenericPopupTests() : FeatureTests(typeof(GenericPopupView).Assembly)
{
    private readonly List<string> _heard = [];

    [Fact]
    public void ThePopupComesInTheLookAndWordsOfTheBackendAndStaysWithinReach()
    {
        using var events = new EventGame();
        events.Change("newcomers", "begin");
        events.Change("newcomers", "show");
        events.Until(() => events.Finger.Sees("Welcome!") && events.Finger.Sees("To the shop"));
        events.Game.Host.Run(1);

        var listeners = new Listeners();
        listeners.Listen<GenericPopupButtonClickedSignal>((GenericPopupButtonClickedSignal.Payload clicked) => _heard.Add(clicked.ClickedButton));
        listeners.Listen<GenericPopupClosedSignal>((Reason reason, string _) => _heard.Add($"{reason}"));
        listeners.Listen<GenericPopupClosedByUserSignal>((GenericPopupClosedByUserSignal.Payload _) => _heard.Add("by user"));
        events.Finger.Tap("To the shop");
        events.Until(() => !events.Finger.Sees("Welcome!"));
        Assert.Equal(["Main_button", "User", "by user"], _heard);

        events.Restart();
        events.Until(() => events.Finger.TryTap(nameof(GenericPopupIcon)));
        events.Until(() => events.Finger.Sees("Welcome!"));
        _heard.Clear();
        events.Change("newcomers", "end");
        events.Until(() => !events.Finger.Sees("Welcome!") && !events.Finger.Sees(nameof(GenericPopupIcon)));
        Assert.Equal(["Other"], _heard);
        listeners.End();
    }
}
