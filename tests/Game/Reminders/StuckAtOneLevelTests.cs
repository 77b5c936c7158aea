/*
 * Checks when StuckAtOneLevelNotifyRewardService grants a reward to a player who stayed away. The
 * test class itself plays the three collaborators that the service asks for: the store of the
 * config, the store of the data, and the source of attempts, progress and session times. A test
 * sets the fields, calls the service, and the service reads them back through the interfaces.
 */
using Data.DataBaseNS;
using Modules.NotifyRewardSystem.Scripts;
using Nelvora.Game.Reminders;

namespace Nelvora.Game.Tests.Reminders;

public sealed class StuckAtOneLevelTests
    : ISaveLoadData<StuckAtOneLevelConfig>, ISaveLoadData<StuckAtOneLevelData>, IStuckAtOneLevelNotifyPlayerDataService
{
    private readonly StuckAtOneLevelConfig _config = new() { isActive = true };
    private readonly StuckAtOneLevelData _data = new();
    private readonly StuckAtOneLevelNotifyRewardService _service;
    private double _hoursAway;
    /// <summary>
    /// The defaults describe a player who is stuck enough: three attempts at level 5. A test
    /// changes just what it is about.
    /// </summary>
    private int _attempts = 3, _progress = 5;

    public StuckAtOneLevelTests() => _service = new StuckAtOneLevelNotifyRewardService(this, this, this);

    StuckAtOneLevelConfig ISaveLoadData<StuckAtOneLevelConfig>.Load() => _config;
    void ISaveLoadData<StuckAtOneLevelConfig>.Save(StuckAtOneLevelConfig model) { }
    /// <summary>
    /// Hands out the same object each time, so what the service writes into it lasts although Save
    /// does nothing.
    /// </summary>
    StuckAtOneLevelData ISaveLoadData<StuckAtOneLevelData>.Load() => _data;
    void ISaveLoadData<StuckAtOneLevelData>.Save(StuckAtOneLevelData model) { }
    int IStuckAtOneLevelNotifyPlayerDataService.GetCurrentRetryCount() => _attempts;
    int IStuckAtOneLevelNotifyPlayerDataService.GetCurrentProgress() => _progress;
    DateTime IStuckAtOneLevelNotifyPlayerDataService.GetLastSession() => new(2030, 1, 1);
    /// <summary>
    /// The last session is fixed and the current one lies _hoursAway after it, so this field alone
    /// decides how long the player was away.
    /// </summary>
    DateTime IStuckAtOneLevelNotifyPlayerDataService.GetCurrentSession() => new DateTime(2030, 1, 1).AddHours(_hoursAway);
    bool IStuckAtOneLevelNotifyPlayerDataService.HasJoinedNelvoMaster() => false;

    /// <summary>
    /// Exactly 24 hours and exactly three attempts are enough; 23.9 hours or two attempts are not.
    /// Three rewards given before use up the allowance.
    /// </summary>
    [Theory]
    [InlineData(3, 23.9, 0, false)]
    [InlineData(3, 24, 0, true)]
    [InlineData(2, 24, 0, false)]
    [InlineData(3, 24, 3, false)]
    public void TheRewardIsForPlayersWhoAreStuckAndStayAway(int attempts, double hoursAway, int givenBefore, bool isDue)
    {
        (_attempts, _hoursAway, _data.givenRewardCount) = (attempts, hoursAway, givenBefore);
        _service.TryMarkIsNotificationReceived();
        Assert.Equal(isDue, _service.IsNotificationReceived());
    }

    [Fact]
    public void TheRewardWaitsUntilTheHardLevelIsWon_AndComesOnce()
    {
        _hoursAway = 30;
        _service.TryMarkIsNotificationReceived();
        Assert.False(_service.ShouldGiveRewards(NotifySystemRewardCondition.OnLevelWinNormalSequence));
        // Winning needs both: progress beyond the level at which the absence was marked, and the
        // condition for a won level. Before this line the first is missing, and right after it the
        // second.
        _progress++;
        Assert.False(_service.ShouldGiveRewards(NotifySystemRewardCondition.SessionStart));
        Assert.True(_service.ShouldGiveRewards(NotifySystemRewardCondition.OnLevelWinNormalSequence));
        _service.MarkRewardGiven();
        Assert.False(_service.ShouldGiveRewards(NotifySystemRewardCondition.OnLevelWinNormalSequence));
    }
}
