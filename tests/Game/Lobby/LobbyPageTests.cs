/*
 * Drives the lobby page in a screen host and checks its area greeting and its play button. The
 * constructor builds the page with a fake content service and loads it; each test then activates
 * it and lets time run. Game events reach the page through the signal bus and the event manager,
 * not through direct calls.
 */
using Core.Event;
using Data.DataBaseNS;
using Levels;
using Nelvora.Core.Signals;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Lobby;

public sealed class LobbyPageTests : IDisposable
{
    private readonly ScreenHost _hand = new();
    private readonly Content _content = new();
    private readonly LobbyScreenLifeSystem _page = new();

    public LobbyPageTests()
    {
        Templates.Scan(typeof(LobbyScreenLifeSystem).Assembly);
        // Progress is static and outlives a test, so it is set before the page loads.
        PlayerData.Progress = 0;
        var icons = new IconService(new FakeLogger(), null!, null!, new FakeToggles());
        // The services are handed to the game before the page joins its world and OnLoad runs.
        ShownAlone.In(_hand.Game, icons, _content);
        _hand.Game.World.Add(_page.Whole);
        _page.OnLoad();
    }

    public void Dispose() => _hand.Dispose();

    /// <summary>A player who has continued after the last level isn't in an area any more.</summary>
    [Theory]
    [InlineData(false, -1, true)]
    [InlineData(true, -1, true)]
    [InlineData(true, 0, false)]
    public void TheAreaGreetsUntilTheLastHasBeenLeft(bool isAtEnd, int round, bool isShown)
    {
        (_content.IsEndOfContent, _content.Round) = (isAtEnd, round);
        _page.Activate(null);
        _hand.Run(1.5f);
        Assert.Equal(isShown, _hand.Shows("Sunny Garden"));
        // Entering has to take the greeting away. In the case where it was already hidden, it has
        // to stay hidden.
        SignalBus.Get<EnterEGTSignal>().Invoke();
        _hand.Run(0.1f);
        Assert.False(_hand.Shows("Sunny Garden"));
    }

    [Fact]
    public void PrizesThatLandOneAfterTheOtherDontBlowTheButtonUp()
    {
        _page.Activate(null);
        for (var i = 0; i < 6; i++)
        {
            // Six prizes arrive 0.05 seconds apart. The scale is checked after each one, so growth
            // that adds up over the arrivals would leave the range of 1 to 1.15.
            EventManager.InvokeCollectibleArrived();
            _hand.Run(0.05f);
            Assert.InRange(_page.GetPlayButtonRectTransform().LocalScale.X, 1, 1.15f);
        }
        // After the last prize the button has 0.2 seconds more to return to its plain size.
        _hand.Run(0.2f);
        Assert.Equal(1, _page.GetPlayButtonRectTransform().LocalScale.X, 0.001f);
    }

    private sealed class Content : IContentBlockService, IContentPacksDataController
    {
        public int Round { get; set; }
        public bool IsEndOfContent { get; set; }
        /// <summary>
        /// Round -1 means not entered yet, and 0 or more means entered; neither counts before the
        /// end of content. So (true, -1) is eligible and still greets, while (true, 0) has entered
        /// and doesn't.
        /// </summary>
        public bool IsEligibleToEnterEGT => IsEndOfContent && Round == -1;
        public bool IsAlreadyEnteredEGT => IsEndOfContent && Round >= 0;
        public bool ThereIsFutureContent => true;
        public int MaxContentPackLevel => 30;
        public int MaxLevelInVersion => 30;
        public List<CollectionScreenContentPackData> ContentPacksConfig => AvailableBlocks;
        public List<CollectionScreenContentPackData> AvailableBlocks { get; } = [new() { name = "Sunny Garden" }];
        public CollectionScreenContentPackData? CurrentBlock => AvailableBlocks[0];
        public int GetPackUnlockLevel(string contentName) => 0;
        public int LevelsRemainingUntilEGT => 0;
        public void EnterEGT() { }
        public void TryQuitEGT() { }
    }
}
