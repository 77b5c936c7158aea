/*
 * Opens reward popups in a ScreenHost and checks how they close, what they say and how many
 * rewards they show. A test opens a popup, lets time run, taps or claims, and then looks at the
 * popup or at the signals it raised. The signals go through the static SignalBus, so a test that
 * subscribes has to remove its handlers itself.
 */
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Tests.Rewards;

public sealed class RewardPopupTests : IDisposable
{
    private readonly ScreenHost _screens = new();

    /// <summary>
    /// The collected rewards service is built on an idle accumulated one, so the popups can claim
    /// without a backend.
    /// </summary>
    public RewardPopupTests() =>
        ShownAlone.In(_screens.Game, new CollectedAccumulatedRewardsService(IdleService.Of<IAccumulatedRewardsService>()));

    public void Dispose() => _screens.Dispose();

    /// <summary>The content of the chest is given when its popup closes.</summary>
    [Fact]
    public void AChestClosesEvenIfItsClaimFails()
    {
        var popup = _screens.Open<ChestClaimRewardsPopup>(ChestClaimRewardsPopup.Full());
        // Must be replaced before the claim, so that the claim meets the exception and the popup
        // has to close without a finished script.
        popup._claimRewardsScenario = new BrokenScript();
        popup.ClaimAndClose();
        _screens.Run(1);
        Assert.True(popup.IsClosed);
    }

    [Fact]
    public void RewardsFromTheBackendNameTheirReason_AndShowTwentyAtMost()
    {
        // Of 25 packs, 20 get a place. The title is a key that appears as readable text, and the
        // number as description shows that metadata of an unexpected type doesn't keep the popup
        // from opening.
        var popup = _screens.Open<AccumulatedRewardsPopupView>(new GenericRewardsPayloadData
        {
            GenericRewardsData = [.. Enumerable.Range(1, 25).Select(static i => new GenericRewardPackData($"pack {i}", 1))],
            RewardData = new() { MetaData = JObject.Parse("""{ "title": "OUT_OF_LIVES", "description": 7 }""") },
        });
        Assert.True(_screens.Shows("Out of lives"));
        Assert.True(_screens.Shows("Claim"));
        Assert.Equal(20, CountOf(popup));
        _screens.Run(1);
        _screens.Tap("Claim");
        _screens.Run(1);
        Assert.True(popup.IsClosed);
    }

    [Fact]
    public void UnclaimedRewardsAreShownAndReportedOnce()
    {
        var told = new List<string>();
        // These are local functions because Unsubscribe needs a delegate equal to the subscribed
        // one, which a second lambda with the same body would not be.
        void Displayed(UnclaimedRewardsViewData data) => told.Add("displayed");
        void Clicked(UnclaimedRewardsViewData data) => told.Add("clicked");
        void Closed(UnclaimedRewardsViewData data) => told.Add("closed");
        SignalBus.Get<UnclaimedRewardsPopUpDisplayedSignal>().Subscribe(Displayed);
        SignalBus.Get<UnclaimedRewardsPopUpClickedSignal>().Subscribe(Clicked);
        SignalBus.Get<UnclaimedRewardsPopUpClosedSignal>().Subscribe(Closed);
        // The 30 rewards have different amounts and give 24 places, so the limit here differs from
        // the twenty of the popup for backend rewards.
        var popup = _screens.Open<UnclaimedRewardsPopUpView>(UnclaimedRewardsPopUpView.Sample() with
        {
            Rewards = [.. Enumerable.Range(1, 30).Select(static i => new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, i))],
        });
        Assert.Equal(24, CountOf(popup));
        _screens.Run(1);
        _screens.Tap("Continue");
        // Handlers are removed before the last check, so a wrong order or a repeated signal fails
        // the test without leaving them on the bus.
        SignalBus.Get<UnclaimedRewardsPopUpDisplayedSignal>().Unsubscribe(Displayed);
        SignalBus.Get<UnclaimedRewardsPopUpClickedSignal>().Unsubscribe(Clicked);
        SignalBus.Get<UnclaimedRewardsPopUpClosedSignal>().Unsubscribe(Closed);
        Assert.Equal(["displayed", "clicked", "closed"], told);
    }

    /// <summary>
    /// Inactive children count as well, so a reward that was created but is still hidden is
    /// included.
    /// </summary>
    private static int CountOf(Component popup) => popup.SceneObject.GetAllInChildren<EntityWrapperView>(includeInactive: true).Count;

    /// <summary>
    /// Throws from the call itself, whichever way it is executed, so there is never a task that the
    /// popup could await.
    /// </summary>
    private sealed class BrokenScript : ScenarioBase
    {
        public override bool IsInExecution { get; set; }
        public override List<BaseCommand> Commands => [];
        public override void Execute() => throw new InvalidDataException("broken");
        public override Task ExecuteCommands() => throw new InvalidDataException("broken");
        public override Task ExecuteCommandsFrameTask() => ExecuteCommands();
        public override void MuteWarmUpIgnoreCommands() { }
        public override void SetParameter<T>(T parameter) { }
        public override void CancelExecution() { }
        public override void RestoreCancelToken() { }
    }
}
