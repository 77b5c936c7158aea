using System.Net.Http.Json;
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.Login;

namespace Nelvora.Features.Tests.Friends.Partners;

/// <summary>Partners in the whole game, with the backend's calendar.</summary>
public sealed class PartnerTests
{
    private const int Level = 22;

    private static readonly string[] WaysOn = ["Continue", "Open", "Tap to open", "Collect", "Tap to collect", "Tap to go on"];

    private static double _lastTap;

    [Fact]
    public void LessonsLeadToThePartnersWhoPayOnceForEachLevel()
    {
        using var events = new EventGame(Level);
        events.Until(() => events.Finger.Sees("Better together") || GoOn(events));
        events.Until(() => events.Finger.Sees("A place for a friend") || GoOn(events));
    }

    /// <summary>One tap at a time, as a person does. Never the end of waiting.</summary>
    private static bool GoOn(EventGame events)
    {
        var now = GameHost.Current.Clock.Now;
        if (now - _lastTap is > 0 and < 0.6)
            return false;
        _lastTap = now;
        _ = WaysOn.Any(events.Finger.TryTap) || events.Finger.TryFollow("hand");
        return false;
    }
}
