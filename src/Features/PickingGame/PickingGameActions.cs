using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.PickingGame.Runtime
{
    /// <summary>Tells that there are no hammers left, unless the tap was too long ago.</summary>
    public sealed class OutOfHammersCurrencyGameAction : GameAction
    {
        private const float FreshSeconds = 1;

        private bool _skipWarning;

        public OutOfHammersCurrencyGameAction() : base(int.MaxValue) => Age().Forget();

        public override void Run()
        {
            base.Run();
            if (!_skipWarning)
                SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("picking_game_oop"));
            Complete();
        }

        private async Task Age()
        {
            await Wait.Seconds(FreshSeconds);
            _skipWarning = true;
        }
    }

    /// <summary>One step of the lesson; done when it was shown.</summary>
    public sealed class PickingGameShowTutorialGameAction(int priority, string? tutorialStep, IAsset? tutorialStepAsset, string eventId) : GameAction(priority)
    {
        private readonly Listeners _signals = new();

        public override void Run()
        {
            base.Run();
            if (string.IsNullOrEmpty(tutorialStep) || tutorialStepAsset == null)
            {
                Complete();
                return;
            }
            _signals.Listen<PickingGameTutorialStepShownSignal>(OnStepComplete);
            SignalBus.Get<TriggerPickingGameTutorialCanvasSignal>().Invoke(tutorialStepAsset);
            SignalBus.Get<MiniGameTutorialStepImpression>().Invoke(eventId, tutorialStep);
        }

        private void OnStepComplete()
        {
            _signals.End();
            Complete();
        }
    }

    public sealed class PickingGameService(IActionSequencerService actionSequencer) : GameService
    {
        public override Task InitializeAsync()
        {
            Listen<OutOfHammersCurrencyTriggerSignal>(OnOutOfHammersCurrencyTrigger);
            return Task.CompletedTask;
        }

        private void OnOutOfHammersCurrencyTrigger() => actionSequencer.AddAction(SequenceKind.MiniGame, new OutOfHammersCurrencyGameAction());
    }

    /// <summary>This game pays nothing but its stages.</summary>
    public sealed class PickingGameRewardsController : IMiniGameRewardsController
    {
        public Task ClaimRewards() => Task.CompletedTask;
        public Task ClaimUnclaimedRewards() => Task.CompletedTask;
        public void ClaimImmediateRewards(GenericRewardsData rewards, string rewardsId) { }
        public void Deinitialize() { }
    }
}

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime
{
    [RootInstaller]
    public sealed class PickingGameInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<PickingGame.Runtime.PickingGameService>().AsInterfaces().Single();
    }
}
