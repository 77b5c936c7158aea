using System.Numerics;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Inputs;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Feast;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Lobby;

public sealed class AreaFeastTests
{
    [Fact]
    public void AnAreasPrizeIsCountedBeforeTheNextAreaComes()
    {
        using var screens = new ScreenHost();
        PlayerData.Coin = 782;
        static void Pay(List<IGenericRewardData> prizes, InventoryUpdatePayload payload) => PlayerData.Coin += prizes[0].Amount;
        SignalBus.Get<ClaimImmediateRewardsSignal>().Subscribe(Pay);
        var feast = screens.Open<AreaFeastPopup>(AreaFeastPopup.Garden());
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Claim")));
        screens.Run(0.5f);
        screens.Tap("Claim");
        SignalBus.Get<ClaimImmediateRewardsSignal>().Unsubscribe(Pay);
        Assert.True(screens.Shows("782"));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("982")));
        Assert.True(screens.Shows("Area complete!"));
        // On the way home, there is nothing more to tap.
        var isHome = false;
        feast.OnClosed += () => isHome = true;
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Toy Town")));
        Assert.True(screens.Game.RunUntil(() => isHome));
    }

    [Fact]
    public void APrizeThatCouldNotBeGivenCanBeClaimedAgain()
    {
        using var screens = new ScreenHost();
        var (news, errors, signals) = (AreaFeastPopup.Garden(), new List<Exception>(), new Listeners());
        screens.Game.Failed += errors.Add;
        screens.Open<AreaFeastPopup>(news);
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Claim")));
        screens.Run(0.5f);
        // The collection shows the same pack, and hears of the claim before the prize is given.
        signals.Listen<ContentPackRewardClaimedSignal>((string _) => { news.Done!.State = ContentBlockState.Unlocked; });
        signals.Listen<ClaimImmediateRewardsSignal>(
            static void (List<IGenericRewardData> _, InventoryUpdatePayload _) => throw new InvalidDataException());
        screens.Tap("Claim");
        signals.End();
        Assert.IsType<InvalidDataException>(Assert.Single(errors));
        screens.Tap("Claim");
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Toy Town")));
    }

    [Fact]
    public void ATouchBringsThePrizeSooner_AndThenTheGameGoesAtItsOwnSpeedAgain()
    {
        using var screens = new ScreenHost();
        screens.Open<AreaFeastPopup>(AreaFeastPopup.Garden());
        screens.Game.Part<TouchInput>().Press(new Vector2(225, 400));
        screens.Run(0.8f);
        Assert.Equal((true, 1), (screens.Shows("Claim"), screens.Game.Clock.Scale));
    }
}
