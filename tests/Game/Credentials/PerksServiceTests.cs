/*
 * Lets two passes give and take the same perk and follows what PerksService makes of it: the
 * perk's signals, the player's frame and the pushes to the backend. The passes raise events, the
 * service turns them into signals, and the test writes these down in order in one list.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.Perks.Runtime;

namespace Nelvora.Game.Tests.Credentials;

public sealed class PerksServiceTests
{
    private const int NoFrame = 0, GoldenFrame = 1;

    [Fact]
    public void APerkEndsWithTheLastPassThatGivesIt()
    {
        using var host = new GameHost();
        var (first, second, news) = (new Pass(), new Pass(), new List<string>());
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        // Both passes go to one service, which has to ask the other before it ends a perk.
        var service = new PerksService([first, second], credentials);
        void Activated() => news.Add("on");
        void Deactivated() => news.Add("off");
        void Pushed() => news.Add("push");
        // The bus outlives the test, so the finally block must take these listeners off again,
        // also after a failure.
        SignalBus.Get<PerkActivatedSignal>().Subscribe(PerkType.GoldenFrameAndName, Activated);
        SignalBus.Get<PerkDeactivatedSignal>().Subscribe(PerkType.GoldenFrameAndName, Deactivated);
        SignalBus.Get<ReplicateStateToBackendSignal>().Subscribe(Pushed);
        try
        {
            service.InitializeAsync();
            Assert.False(service.IsPerkActive(PerkType.GoldenFrameAndName));
            // The second name is unknown to the game and must be passed over without stopping the
            // first.
            first.Give("goldenFrameAndName", "a perk of tomorrow");
            second.Give("goldenFrameAndName");
            first.TakeAll();
            Assert.Equal((true, GoldenFrame), (service.IsPerkActive(PerkType.GoldenFrameAndName), credentials.GetPlayerFrameIndex()));
            second.TakeAll();
            Assert.Equal(NoFrame, credentials.GetPlayerFrameIndex());
            // Each gift gives "on" and "push", even though the perk was already active at the
            // second. Taking from the first pass gives nothing, as the second still holds the
            // perk; taking from the second gives "off" and "push".
            Assert.Equal(["on", "push", "on", "push", "off", "push"], news);

            service.DeinitializeAsync();
            first.Give("goldenFrameAndName");
            // After the shutdown the service no longer listens, so the count stays at 6.
            Assert.Equal(6, news.Count);
        }
        finally
        {
            SignalBus.Get<PerkActivatedSignal>().Unsubscribe(PerkType.GoldenFrameAndName, Activated);
            SignalBus.Get<PerkDeactivatedSignal>().Unsubscribe(PerkType.GoldenFrameAndName, Deactivated);
            SignalBus.Get<ReplicateStateToBackendSignal>().Unsubscribe(Pushed);
        }
    }

    private sealed class Pass : IPerksDataModel
    {
        private List<string> _perks = [];

        public event Action<List<string>>? PerksAdded;
        public event Action<List<string>>? PerksRemoved;

        public bool IsPerkActive(string perkName) => _perks.Contains(perkName);

        /// <summary>
        /// The list is stored before the event goes out, so a listener that asks IsPerkActive
        /// already sees the new perks.
        /// </summary>
        public void Give(params string[] perks) => PerksAdded?.Invoke(_perks = [.. perks]);

        public void TakeAll()
        {
            var taken = _perks;
            // Emptied before the event, so that a listener asking whether the perk is still active
            // doesn't count this pass.
            _perks = [];
            PerksRemoved?.Invoke(taken);
        }
    }
}
