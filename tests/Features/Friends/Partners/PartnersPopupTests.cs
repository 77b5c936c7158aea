/*
 * Opens the partners' popup alone in a ScreenHost, with one unknown partner among three, and
 * checks that only this one is hidden while the one who left and the free place are still shown.
 */
using Nelvora.Engine.Inputs;
using Nelvora.Game.Gallery;
using Quillfen.Nelvora.InvitePartner.Runtime;

namespace Nelvora.Features.Tests.Friends.Partners;

public sealed class PartnersPopupTests
{
    [Fact]
    public void APartnerOfWhomNothingIsKnownIsntShown()
    {
        using var host = new ScreenHost();
        var popup = host.Open<InvitePartnerPopupView>(SamplePartners.Event("somebody unknown", "-", ""));
        host.Run(0.5f);
        Assert.Equal([false, true, true], popup.Partners.Select(static partner => partner.SceneObject.Active));
        var finger = new Finger(host.Game);
        Assert.True(finger.Sees("Has left the game") && finger.Sees("A place for a friend"));
    }
}
