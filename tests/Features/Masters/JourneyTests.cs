/*
 * Checks how a player's journeys are listed, extended, measured and taken over from older data,
 * and when the introduction popup may come again. The test class itself implements the progress,
 * expiry and join interfaces that the journey service asks, so a test steers the service by
 * setting GetProgress and GetRound. Journeys lie in the repository model, and their definitions in
 * a static configuration that the constructor replaces before each case.
 */
using Modules.NelvoMaster.Scripts.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Lobby.Masters;
using Nelvora.Game.Masters;

namespace Nelvora.Features.Tests.Masters;

public sealed class JourneyTests : IPlayerProgress, INelvoMasterExpireTime, INelvoMasterJoinedStateChecker, IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so the host exists before the service
    /// is made and the static configuration is touched.
    /// </summary>
    private readonly GameHost _host = new();
    private readonly NelvoMasterRepository _repository = new();
    private readonly NelvoMasterService _journeys;

    public JourneyTests()
    {
        _journeys = new(_repository, this, this, this);
        // xUnit makes a new instance for each case, so this shared model is set again each time.
        // The id unknown has no block on purpose: the service must pass over it and go on with
        // J_2.
        NelvoMasterConfigData.Instance.model = new()
        {
            nelvoBlocks = new[] { Block("J_0", 10), Block("J_1", 20), Block("J_2", 30) }.ToDictionary(static block => block.uniqueId),
            initialNelvoBlockIds = ["J_0", "J_1", "unknown", "J_2"],
        };
    }

    public int GetProgress { get; private set; }
    /// <summary>
    /// Starts at -1, because a round of 0 already stops the gem's reward, as the end of
    /// TheGemGrowsWithItsLevels shows.
    /// </summary>
    public int GetRound { get; private set; } = -1;
    public int SecondsLeft => 0;
    public NelvoMasterJoinState GetState() => NelvoMasterJoinState.NotJoined;
    public void Dispose() => _host.Dispose();

    /// <summary>A player without journeys gets none. The last journey is added once, after those that everybody begins with.</summary>
    [Theory]
    [InlineData("", "last", "last")]
    [InlineData("J_0 J_1", "last", "J_0 J_1 J_2 last")]
    [InlineData("J_0", "", "J_0 J_1 J_2")]
    [InlineData("J_0 J_1 J_2 own last", "last", "J_0 J_1 J_2 own last")]
    [InlineData("J_0 J_1 J_2 own", "last", "J_0 J_1 J_2 own last")]
    public void TheNextJourneysFollowThoseOfThePlayer(string reached, string last, string all)
    {
        Reach(reached, last);
        // With J_0 and J_1 reached, J_2 is filled in from the initial ids before last is appended.
        // If last is already in the list, it isn't added a second time.
        Assert.Equal(all, string.Join(' ', _journeys.GetAllBlocks().Select(static block => block.uniqueId)));
    }

    [Fact]
    public void AtTheEndOfAJourneyTheNextBegins_Once()
    {
        Reach("J_0", "");
        // J_0 has 10 levels, so 9 is still inside it and 10 is its end.
        GetProgress = 9;
        Assert.False(_journeys.TryAddNewBlockToPreviousAndCurrentBlocks());
        GetProgress = 10;
        Assert.True(_journeys.TryAddNewBlockToPreviousAndCurrentBlocks());
        // J_1 has just been added and has 20 levels of its own, so the same progress of 10 doesn't
        // end it.
        Assert.False(_journeys.TryAddNewBlockToPreviousAndCurrentBlocks());
        Assert.Equal("J_1", _journeys.GetCurrentNelvoBlock()?.uniqueId);
    }

    /// <summary>A journey that doesn't start with the first level shows a window of a hundred levels.</summary>
    [Theory]
    [InlineData(0, 0, 10, false)]
    [InlineData(9, 9, 10, true)]
    [InlineData(30, 20, 100, false)]
    [InlineData(109, 99, 100, true)]
    public void TheGemGrowsWithItsLevels(int progress, int current, int total, bool isNearlyDone)
    {
        // Up to progress 9 the gem belongs to A. For B the 10 levels of A are taken off: 30 gives
        // 20 and 109 gives 99, both of 100. The reward is due one level before the total, at 9 of
        // 10 or 99 of 100.
        _repository.Model.previousAndCurrentBlocks = [Block("A", 10), Block("B", 80, offset: 20)];
        GetProgress = progress;
        Assert.Equal(isNearlyDone, _journeys.ShouldGiveGemReward(out var gem));
        Assert.Equal((current, total), (gem!.currentProgress, gem.totalProgress));
        Assert.Equal(CellType.NelvoMasters, _journeys.GetAllCollectableProgressData()[^1].Type);
        GetRound = 0;
        Assert.False(_journeys.ShouldGiveGemReward(out _));
    }

    [Fact]
    public void AnOlderListIsTakenOverAsFarAsThePlayerHasCome()
    {
        // Progress 12 lies behind the 10 levels of J_0 and inside J_1, so these two are taken
        // over. Their level counts of 0 are replaced by the configured 10 and 20. J_2 isn't
        // reached yet and survives only as the last journey's id.
        GetProgress = 12;
        _repository.Model.playerNelvoBlocks = [Block("J_0", 0), Block("J_1", 0), Block("J_2", 30)];
        new TryConvertOldNelvoMasterDataCommand(_repository, this).UpdateLocalData();
        Assert.Equal(
            ["J_0: 10", "J_1: 20"],
            _repository.Model.previousAndCurrentBlocks.Select(static block => $"{block.uniqueId}: {block.levelCount}"));
        Assert.Equal(("J_2", NelvoMasterJoinState.NotJoined), (_repository.Model.lastJourneyId, _repository.Model.nelvoMasterJoinState));
    }

    [Fact]
    public void AConfigurationWithoutJourneysLeavesTheShippedOnes()
    {
        NelvoMasterConfigData.InitializeConfig("{}");
        // 60 equals 10 + 20 + 30, the levels of the constructor's three blocks, and the id without
        // a block adds nothing.
        Assert.Equal(60, NelvoMasterService.GetTotalLevelCountOfBlocks(_journeys.GetInitialBlocks()));
    }

    /// <summary>After it was shown, this many sessions must begin without it.</summary>
    [Fact]
    public void TheIntroductionWaitsBeforeItComesAgain()
    {
        // These counts drive the whole test, and the calls depend on their order. One session
        // start after the popup was shown is too few for the cooldown of 2, the second one frees
        // the lobby return. The session start stays closed for A, whose single showing is used up,
        // but not for B.
        NelvoMasterIntroductionConfigData.Instance.model = new() { popupShownCooldown = 2, showAtSessionStartCount = 1, showAtLobbyReturnCount = 2 };
        Assert.False(NelvoMasterIntroductionPopupData.IsInCooldown("A", DisplayType.SessionStart));
        NelvoMasterIntroductionPopupData.SetPopupShownCount(DisplayType.SessionStart);
        NelvoMasterIntroductionPopupData.AttemptToShowPopupOnSessionStartCount();
        Assert.True(NelvoMasterIntroductionPopupData.IsInCooldown("A", DisplayType.LobbyReturn));
        NelvoMasterIntroductionPopupData.AttemptToShowPopupOnSessionStartCount();
        Assert.False(NelvoMasterIntroductionPopupData.IsInCooldown("A", DisplayType.LobbyReturn));
        Assert.True(NelvoMasterIntroductionPopupData.IsInCooldown("A", DisplayType.SessionStart));
        Assert.False(NelvoMasterIntroductionPopupData.IsInCooldown("B", DisplayType.SessionStart));
    }

    private static NelvoBlock Block(string id, int levels, int offset = 0) => new() { uniqueId = id, levelCount = levels, levelOffset = offset };

    private void Reach(string ids, string last)
    {
        var known = NelvoMasterConfigData.Instance.model.nelvoBlocks!;
        // Ids from the configuration get their real blocks. Others, such as own, get a block of 5
        // levels, so a test can name journeys that the configuration doesn't know.
        _repository.Model.previousAndCurrentBlocks =
            [.. ids.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(id => known.GetValueOrDefault(id) ?? Block(id, 5))];
        _repository.Model.lastJourney = last.Length > 0 ? Block(last, 5) : null;
    }
}
