using Nelvora.Core.Signals;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Gallery;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Nelvora.Features.Tests.Friends.Partners;

public sealed class PartnersPopupTests
{
    [Fact]
    public void AnOpenListTellsWhatHappensToThePartners()
    {
        using var host = new ScreenHost();
        var (popup, data) = (new InvitePartnerPopupView(), SamplePartners.Event(""));
        popup.Initialize(data);
        host.Game.World.Add(popup.SceneObject);
        host.Run(0.5f);
        Assert.True(new Finger(host.Game).Sees("A place for a friend"));
        Tell("somebody unknown");
        Assert.False(popup.Partners.First().SceneObject.Active);
        Tell("-");
        Assert.True(new Finger(host.Game).Sees("Has left the game"));

        void Tell(string partner)
        {
            data.OffersGroups = SamplePartners.Event(partner).OffersGroups;
            SignalBus.Get<PromotionOfferViewUpdatedSignal>().Invoke(data.Id);
            host.Run(0.5f);
        }
    }
}
