/*
 * Follows content packs from the configuration to the lobby: which packs are listed, what state
 * each is in, when its prize can be claimed, and how its scenery grows. The test class itself
 * plays the configuration and the clock, so a test changes a property or _now and the pack
 * controller sees it. Begin stands for a start of the game: it ends the previous
 * ContentBlockService and makes a new one over the same _packs and _data. Player progress is the
 * static PlayerData, which a test has to set before it starts a service or raises a lobby signal.
 */
using Core.Data.Runtime;
using Core.NewInitializationFlow;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.ContentBlocks.Signals;
using Modules.NelvoMaster.Scripts.Service;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.ContentPacks.Views;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Tests.Network;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.ContentPacks;

public sealed class ContentBlockTests : IReadOnlyConfigurationResolver, IAdditionalConfigurationResolver, ITimeProvider, IDisposable
{
    /// <summary>
    /// With _now at 0, packs with this release time are still to come. With _now equal to it, they
    /// are out.
    /// </summary>
    private const long Release = 1000;

    private readonly GameHost _host = new();
    /// <summary>
    /// One model serves all services of a test, so it carries block states over from one Begin to
    /// the next, as a save would.
    /// </summary>
    private readonly ContentBlocksDataModel _data = new(new DataModelDirtyObserver(), null!, new FakeLogger()) { Data = new ContentBlocksData() };
    private readonly ContentPacksDataController _packs;
    private ContentBlockService? _blocks;
    private long _now;

    public ContentBlockTests()
    {
        ShownAlone.In(_host);
        // The controller is built before AdminConfiguration is set, so it must not read the packs
        // in its constructor.
        _packs = new ContentPacksDataController(this, this);
        // The packs are deliberately not in order of level. A covers levels 0 to 49 and B starts
        // at 50.
        AdminConfiguration = new GameConfig
        {
            ContentPacks = JToken.FromObject(
                new[] { Pack("Coming soon", 120, Release), Pack("A", 0), Pack("B", 50), Pack("Hole Master", 200, Release) }),
        };
    }

    public GameConfig? AdminConfiguration { get; private set; }
    public bool HasArrived { get; private set; } = true;
    /// <summary>
    /// Only A has a prize, so at most one block can become claimable.
    /// </summary>
    public AdditionalGameConfig? AdditionalGameConfig { get; private set; } = new(
        [new(0, "A", JToken.Parse("""[{"type":"basic","rewardType":0,"subType":4,"amount":5}]"""))]);
    /// <summary>
    /// Time is steered through _now alone; the other clock members give fixed values.
    /// </summary>
    public long ServerTimeInMilliseconds => _now;
    public DateTime Now => default;
    public DateTime UtcNow => default;
    public float AppRunTime => 0;
    public DateTime ServerTimeDate => default;
    public long GetServerTimeStartOfDay(long offset) => offset;

    public void Dispose()
    {
        // Shutting down the service needs the host to finish its task, so this comes before the
        // host is disposed.
        End();
        _host.Dispose();
    }

    [Theory]
    [InlineData(0, 120, true, 3)]
    [InlineData(Release, 200, false, 4)]
    public void LevelsEndWhereTheNextPackIsStillToCome(long now, int end, bool isMoreToCome, int available)
    {
        _now = now;
        // At time 0 the first unreleased pack, at 120, ends the levels. It is counted itself, but
        // the one at 200 is not, which makes 3. Once all are released, the end is the start of the
        // last pack, 200, and all 4 count.
        Assert.Equal((end, isMoreToCome, available), (_packs.MaxContentPackLevel, _packs.ThereIsFutureContent, _packs.AvailableBlocks.Count));
    }

    [Fact]
    public void WithoutPacksNobodyIsAtTheEnd()
    {
        AdminConfiguration = null;
        PlayerData.Progress = 0;
        // Without this rule, progress 0 could be taken for having reached an end at 0.
        Assert.False(Begin().IsEndOfContent);
    }

    /// <summary>The list is requested before the backend has sent the player's packs. That must not hide new levels from the player.</summary>
    [Fact]
    public void ThePlayersOwnPacksTakeThePlaceOfTheShippedOnesOnce()
    {
        PlayerData.Progress = 0;
        HasArrived = false;
        var blocks = Begin();
        // The list runs from the highest level down. Only the next unreleased pack is shown, so
        // Hole Master is missing.
        Assert.Equal(["Coming soon: ComingSoon", "B: Locked", "A: Current"], Read(blocks));

        AdminConfiguration =
            new GameConfig { ContentPacks = JToken.FromObject(new[] { Pack("A", 0), Pack("New", 70), Pack("Coming soon", 150, Release) }) };
        // From here on the controller may take over the player's packs. The list read above came
        // while this was false, and must not have fixed the shipped packs for good.
        HasArrived = true;
        Assert.Equal((150, 3), (_packs.MaxContentPackLevel, _packs.AvailableBlocks.Count));
        Assert.Equal(["Coming soon: ComingSoon", "New: Locked", "A: Current"], Read(blocks));

        AdminConfiguration = null;
        // Once taken over, the packs stay, even when the configuration is gone again.
        Assert.Equal(150, _packs.MaxContentPackLevel);
    }

    /// <summary>
    /// At the end, the player is invited to the masters, but only while more levels are announced. The scenery stays until the player joins.
    /// </summary>
    [Theory]
    [InlineData(119, -1, 0, false, 1, LobbyButtonState.Normal)]
    [InlineData(120, -1, 0, true, 0, LobbyButtonState.JoinMaster)]
    [InlineData(200, -1, Release, true, 0, LobbyButtonState.ComingSoon)]
    [InlineData(120, 0, 0, true, 0, LobbyButtonState.Final)]
    public void TheMastersWaitBehindTheLastPack(int progress, int round, long now, bool isAtEnd, int left, LobbyButtonState button)
    {
        (PlayerData.Progress, PlayerData.Round, _now) = (progress, round, now);
        // A round of -1 means that the player hasn't joined the masters; 0 is already a joined
        // round.
        var blocks = Begin();
        var masters = new MastersProgress(blocks, _packs, new PlayerProgress());
        // With 119 levels won and the end at 120, one is left and the button stays normal. At 120
        // the invitation appears because a pack is still to come. At 200 everything is released,
        // so there is nothing to join for and the button says ComingSoon.
        Assert.Equal((isAtEnd, left, button), (blocks.IsEndOfContent, blocks.LevelsRemainingUntilEGT, masters.GetLobbyButtonState()));
        // B stays the current block in all four cases, even when progress has reached the start of
        // a later pack.
        Assert.Equal((round >= 0, "B"), (masters.HasJoined(), blocks.CurrentBlock?.name));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APackThatIsWonHoldsItsPrizeReadyOnce(bool isClosedRightAfterTheWin)
    {
        // One level short of B, which starts at 50, so A is still being played.
        PlayerData.Progress = 49;
        var blocks = Begin();
        Assert.Equal(["Coming soon: ComingSoon", "B: Locked", "A: Current"], Read(blocks));
        // The index counts in the list as shown: A is at 2 now, and B will be at 1 after the win.
        Assert.Equal(2, blocks.GetNextIndex());

        PlayerData.Progress = 50;
        // The win may be noticed by the service that was running or only by the next one. In the
        // second case the stored state of A is all that tells the win is new.
        if (isClosedRightAfterTheWin)
            blocks = Begin();
        Assert.Equal(["Coming soon: ComingSoon", "B: Current", "A: Claimable"], Read(blocks));
        Assert.True(_data.GetNotificationStatus());
        Assert.Equal((1, 1), (blocks.GetNextIndex(), blocks.GetUnclaimedCollectionRewardsCount()));
        // Another start must neither lose the prize nor hand it out again.
        Assert.Equal(["Coming soon: ComingSoon", "B: Current", "A: Claimable"], Read(Begin()));

        // Opening the page doesn't download the scenery. Whoever has been there knows of the prize, also after the next start.
        var page = new CollectionScreen();
        page.Construct(blocks, _data, IdleService.Of<IPopupService>());
        _host.World.Add(page);
        page.OnPageSelected("");
        // Looking at the page clears the notification only; the prize stays claimable.
        Assert.False(_data.GetNotificationStatus());
        Assert.Equal(["Coming soon: ComingSoon", "B: Current", "A: Claimable"], Read(blocks = Begin()));
        Assert.False(_data.GetNotificationStatus());
        // The claim reaches the running service through this signal, and the next start must find
        // A unlocked.
        SignalBus.Get<ContentPackRewardClaimedSignal>().Invoke("A");
        Assert.Equal(["Coming soon: ComingSoon", "B: Current", "A: Unlocked"], Read(Begin()));
        Assert.Equal(0, blocks.GetUnclaimedCollectionRewardsCount());

        // Even if the game is killed before this file is written, the prize was paid.
        var kept = new ContentBlocksDataModel(new DataModelDirtyObserver(), null!, new FakeLogger());
        // This model is given no data, so it can know of the claim only from what was stored, and
        // the test never asked for a save.
        _host.Finish(kept.Load());
        Assert.Equal(nameof(ContentBlockState.Unlocked), kept.GetBlockProgress("A")?.BlockStatus);
    }

    /// <summary>The backend may send the prizes only at the next start.</summary>
    [Fact]
    public void APackThatIsWonBeforeThePrizesAreKnownKeepsItsPrize()
    {
        // The prizes are put aside so that the win happens while none are known.
        var prizes = AdditionalGameConfig;
        (PlayerData.Progress, AdditionalGameConfig) = (49, null);
        var blocks = Begin();
        PlayerData.Progress = 50;
        // The result is dropped; the call is made so that the service takes note of the new
        // progress.
        blocks.GetContentBlocksData();
        Assert.False(_data.GetNotificationStatus());
        // A whole start without prizes lies between the win and their arrival, and it must not
        // settle A as having none.
        Begin();
        AdditionalGameConfig = prizes;
        Assert.Equal(["Coming soon: ComingSoon", "B: Current", "A: Claimable"], Read(Begin()));
        Assert.True(_data.GetNotificationStatus());
    }

    /// <summary>The usual scenery replaces one that can't be downloaded.</summary>
    [Theory]
    [InlineData("@bundle/toyTown", true, true)]
    [InlineData("bundles/toyTown-5e2ab890.zip", true, false)]
    [InlineData("@bundle/toyTown", false, false)]
    public void APackHasSceneryOfItsOwnWhileSceneryIsBrought(string scenery, bool isBrought, bool hasOwn)
    {
        Templates.Scan(typeof(AreaScenery).Assembly);
        PlayerData.Progress = 50;
        // The text under test ends up as the androidRef of B, which is the current pack at
        // progress 50.
        AdminConfiguration = new GameConfig { ContentPacks = JToken.FromObject(new[] { Pack("A", 0), Pack("B", 50, scenery: scenery) }) };
        var toggles = new FakeToggles();
        if (isBrought)
            toggles.On.Add("content_pack_ota");
        var sceneries = new ContentBlockBackgroundController(new FakeAssets(), new NoBundles(), Begin(), _packs, toggles);
        Assert.Equal(hasOwn, !_host.Finish(sceneries.LoadBackgroundView(default)).IsDefault);
    }

    [Fact]
    public void AnIslandFillsAsItsLevelsAreWon_TheLastThingComesWithTheLastLevel()
    {
        Templates.Scan(typeof(AreaScenery).Assembly);
        PlayerData.Progress = 0;
        // B starts at 15, so A's island has 15 levels to fill.
        AdminConfiguration = new GameConfig { ContentPacks = JToken.FromObject(new[] { Pack("A", 0), Pack("B", 15) }) };
        var scenery = _host.Finish(
            new ContentBlockBackgroundController(new FakeAssets(), new NoBundles(), Begin(), _packs, new FakeToggles()).LoadBackgroundView(default));
        _host.World.Add(scenery);
        // Nothing stands after 2 wins, the first thing after 3, four after 14, and the fifth only
        // with win 15, which completes the pack.
        Assert.Equal([0, 0, 1, 4, 5], new[] { 0, 2, 3, 14, 15 }.Select(progress =>
        {
            PlayerData.Progress = progress;
            // The scenery catches up with the progress on this signal, so the progress has to be
            // set before it.
            SignalBus.Get<LobbyReturnActionsEndSignal>().Invoke();
            _host.Run(5);
            return scenery.Island.GetAllInChildren<AreaGain>().Count;
        }));
    }

    /// <summary>Whoever taps a building site reads this number.</summary>
    [Theory]
    [InlineData(15)]
    [InlineData(7)]
    public void ABuildingStandsAfterAsManyLevelsAsItsSiteSays(int levels)
    {
        var scenery = AreaScenery.Garden().Get<ContentBlockBackgroundView>()!;
        _host.World.Add(scenery);
        // Sites become inactive once their building stands, so a search of active buttons alone
        // could miss some.
        var sites = scenery.Island.GetAllInChildren<Button>(includeInactive: true).FindAll(static button => button.Name == "buildingSite");
        Assert.Equal(2, sites.Count);
        foreach (var site in sites)
        {
            // The condition also sets the scenery to this number of wins, which LevelsUntilBuilt
            // then reads. The loop ends when the building stands.
            for (var won = 0; IsThereAt(won); won++)
            {
                var left = scenery.LevelsUntilBuilt(site.SceneObject);
                // If the site says 3 after 2 wins, it must still be there at 4 and gone at 5. Both
                // checks move the scenery on, and the loop condition sets it back to the next
                // count.
                Assert.Equal((true, false), (IsThereAt(won + left - 1), IsThereAt(won + left)));
            }

            // Not a plain question: it changes the progress and the level range before it looks.
            bool IsThereAt(int won)
            {
                PlayerData.Progress = 30 + won;
                // The range starts at 30, so the scenery must count wins from the start of its
                // pack and not from level 0. It is set after the progress, so that the new value
                // is used.
                scenery.Levels = (30, 30 + levels);
                return site.SceneObject.Active;
            }
        }
    }

    [Fact]
    public void EachWinRaisesTheWallsThatAreBeingBuilt()
    {
        var scenery = AreaScenery.Beach().Get<ContentBlockBackgroundView>()!;
        _host.World.Add(scenery);
        PlayerData.Progress = 30;
        scenery.Levels = (30, 45);
        // The height of this mask is taken as the height of the wall.
        var wall = Placing.RectOf(scenery.Island.GetAllInChildren<BuildingWork>()[0].SceneObject.GetAllInChildren<Mask>()[0]);
        var heights = new[] { 30, 31, 32 }.Select(progress =>
        {
            PlayerData.Progress = progress;
            SignalBus.Get<LobbyReturnActionsEndSignal>().Invoke();
            _host.Run(2);
            // ToArray below takes the three measurements once and in order, before they are
            // compared.
            return wall.SizeDelta.Y;
        }).ToArray();
        Assert.True(heights[0] < heights[1] && heights[1] < heights[2], string.Join(", ", heights));
    }

    /// <summary>Most levels neither complete a building nor raise a wall.</summary>
    [Fact]
    public void EachWinLightsALampAtHome()
    {
        var scenery = AreaScenery.ToyTown().Get<ContentBlockBackgroundView>()!;
        _host.World.Add(scenery);
        PlayerData.Progress = 15;
        scenery.Levels = (15, 30);
        var lamps = scenery.Island.GetInChildren<LevelLamps>()!.SceneObject;
        // Images that are there before the first win are subtracted, so only the lamps lit since
        // then count.
        var dark = lamps.GetAllInChildren<Image>().Count;
        // Stops at 14 wins, one short of the 15 that complete the pack.
        for (var won = 1; won < 15; won++)
        {
            PlayerData.Progress++;
            SignalBus.Get<LobbyReturnActionsEndSignal>().Invoke();
            // The host doesn't run in between, so the lamp must be added while the signal is
            // handled.
            Assert.Equal(won, lamps.GetAllInChildren<Image>().Count - dark);
        }
    }

    [Fact]
    public void OnlyTheFirstRowHasGaps()
    {
        var blocks = Enumerable.Range(0, 5).Select(static i => new ContentBlockViewData { Id = $"{i}" }).ToList();
        // Five blocks in rows of two leave one over. It goes into the first row, with an empty
        // place after it; the later rows are full and hold their blocks in reverse, 2 before 1.
        Assert.Equal(
            ["0,", "2,1", "4,3"],
            ContentBlockList.DataToRowData(blocks, 2).Select(static row => string.Join(',', row.BlocksData.Select(static block => block?.Id))));
    }

    /// <summary>
    /// A pack without a release time counts as released.
    /// </summary>
    private static CollectionScreenContentPackData Pack(string name, int from, long? release = null, string? scenery = null) =>
        new() { name = name, fromLevel = from, releaseTime = release, background = new() { androidRef = scenery } };

    /// <summary>
    /// Asking for the blocks also brings their states up to date, so the tests use this to let a
    /// win be noticed.
    /// </summary>
    private static IEnumerable<string> Read(ContentBlockService blocks) =>
        blocks.GetContentBlocksData().Select(static block => $"{block.Id}: {block.State}");

    private void End()
    {
        if (_blocks != null)
            _host.Finish(_blocks.DeinitializeAsync());
    }

    /// <summary>
    /// Starts the game anew over the stored data. A service from an earlier call is shut down and
    /// must not be expected to follow later changes.
    /// </summary>
    private ContentBlockService Begin()
    {
        End();
        var toggles = new FakeToggles();
        toggles.On.Add("collection_rewards");
        _blocks = new ContentBlockService(
            _packs, _data, this, toggles, new AlwaysOnline(), new(static () => new NoLevelRecovery()), new FakeLogger());
        _host.Finish(_blocks.InitializeAsync());
        // Both signals are raised after the initialization, when the service can hear them: first
        // the login, then the prizes.
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        SignalBus.Get<AdditionalConfigReceivedSignal>().Invoke();
        return _blocks;
    }

    /// <summary>
    /// Stands in for the downloads: nothing is cached and each download ends at once with a default
    /// result.
    /// </summary>
    private sealed class NoBundles : IRemoteBundlesService
    {
        public Type SupportedType => typeof(IAsset);
        public RemoteBundleHandle Register(string bundleUrl, string[]? additionalDependencies = null) => new(bundleUrl);
        public RemoteBundleHandle Register(string bundleKey, string bundleUrl, string[]? additionalDependencies = null) => new(bundleKey);
        public Task<DownloadOperationResult> DownloadDependencies(IAsset asset) => Task.FromResult(default(DownloadOperationResult));
        public bool IsCached(IAsset asset) => false;
    }
}
