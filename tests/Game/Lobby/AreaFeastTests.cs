/*
 * Follows the feast for a completed area and the claim that leads to it. One test watches the
 * popup count up and close without help; the other makes the first claim fail through a signal
 * listener, then claims again and counts the feasts that the card's callback reports.
 */
using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Inputs;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.ContentPacks.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Feast;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public sealed class AreaFeastTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheFeastCountsThePrizeAndEndsByItself(bool isHurried)
    {
        using var screens = new ScreenHost();
        var feast = screens.Open<AreaFeastPopup>(AreaFeastPopup.Garden());
        // A press may hurry the feast, but both amounts below must still be seen.
        if (isHurried)
            screens.Game.Part<TouchInput>().Press(new Vector2(225, 400));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("782")));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("982")));
        Assert.True(screens.Game.RunUntil(() => feast.IsClosed));
        // The feast has to leave the clock at normal speed, or whatever follows would run too fast
        // or too slowly.
        Assert.Equal(1, screens.Game.Clock.Scale);
    }

    [Fact]
    public void APrizeIsPaidOnce_AndOneThatCouldNotBeGivenCanBeClaimedAgain()
    {
        using var screens = new ScreenHost();
        var (pack, errors, signals, feasts) = (AreaFeastPopup.Garden().Pack, new List<Exception>(), new Listeners(), 0);
        pack.State = ContentBlockState.Claimable;
        screens.Game.Failed += errors.Add;
        var card = new ContentBlockView(_ => feasts++);
        screens.Game.World.Add(Screen(card.SceneObject));
        card.SetData(pack);
        screens.Run(0.5f);
        // The listener throws while the rewards are handed out, so the first claim fails and no
        // feast may start.
        signals.Listen<ClaimImmediateRewardsSignal>(
            static void (List<IGenericRewardData> _, InventoryUpdatePayload _) => throw new InvalidDataException());
        screens.Tap("Claim");
        // If the listener stayed, the second claim would fail too.
        signals.End();
        Assert.IsType<InvalidDataException>(Assert.Single(errors));
        Assert.Equal(0, feasts);
        screens.Run(0.5f);
        screens.Tap("Claim");
        // A direct call doesn't need the button, and a pack already paid still mustn't lead to a
        // second feast.
        card.OnClaimButtonClicked();
        Assert.Equal(1, feasts);
    }
}
