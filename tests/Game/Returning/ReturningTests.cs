/*
 * Checks what returning players are offered: a welcome gift after a long absence, a daily gift, a
 * daily login streak, gifts from links and an invitation to the community. Most tests move a clock
 * by hand and then compare the answers and the coins. Models and configurations are reached
 * through static members, so the constructor sets up those of the gifts again for each test, with
 * progress at level 12, where the daily gift begins. Tests of that gift call UpdateLocalData
 * before they first claim.
 */
using Core;
using Data;
using Data.DataBaseNS;
using Modules.DailyReward.Scripts;
using Modules.FBCommunity.Scripts.Data;
using Modules.Gift.Scripts;
using Modules.WelcomeBack.Scripts.Data;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Outside;
using Nelvora.Game.Returning;
using Nelvora.Game.Tests.Persistence;
using Newtonsoft.Json;

namespace Nelvora.Game.Tests.Returning;

public sealed class ReturningTests : IDisposable
{
    /// <summary>
    /// This is 13:00, so a test starts in the middle of a day with eleven hours left before
    /// midnight.
    /// </summary>
    private static readonly DateTime Noon = new(2030, 5, 10, 13, 0, 0);

    private readonly GameHost _host = new();
    private readonly StandingTime _clock = new() { Time = Noon };
    private readonly OutsideServices _outside = new();
    private readonly DailyRewardService _daily;

    public ReturningTests()
    {
        _daily = new(new OutsideSender(_outside).Events, _clock);
        // The two gifts differ in amount and the balance starts at 0, so the coins alone tell
        // which gift was paid: 100 for the welcome, 20 for the day.
        WelcomeBackConfigData.Instance.model = new() { isActive = true, giftDataList = [new GiftData(100, 0, GiftType.Coin)] };
        DailyRewardConfigData.Instance.model = new() { isActive = true, firstLevelToShow = 12, giftDataList = [new GiftData(20, 0, GiftType.Coin)] };
        (DailyRewardData.Instance.model, CommunityData.Instance.model, DailyLoginRewardData.Instance.model) = (new(), new(), new());
        (PlayerData.Progress, PlayerData.Coin) = (12, 0);
    }

    public void Dispose()
    {
        _host.Dispose();
    }

    /// <summary>
    /// 28,800 minutes are exactly 20 days. That is not yet enough, while one minute more is. The
    /// negative case is a clock that was set back, which must neither pay nor stop the new time
    /// from being stored.
    /// </summary>
    [Theory]
    [InlineData(28_800, false)]
    [InlineData(28_801, true)]
    [InlineData(-5, false)]
    public async Task ReturningAfterALongTimeGivesAWelcomeGift(int minutesAway, bool isWelcomed)
    {
        var absence = new WelcomeBackService(_clock);
        WelcomeBackData.Instance.model = new();
        Assert.False(absence.ShouldShowPopUp());
        // A last session at the Unix epoch must count as no session at all; taken literally, it
        // would be an absence of sixty years.
        WelcomeBackData.Instance.model.lastLocalSessionDateTime = DateTime.UnixEpoch;
        Assert.False(absence.ShouldShowPopUp());
        // The first greeting stores the time from which the absence is measured, and the second
        // one compares the moved clock with it.
        await absence.Greet();
        _clock.Time = Noon.AddMinutes(minutesAway);
        await absence.Greet();
        Assert.Equal(isWelcomed ? 100 : 0, PlayerData.Coin);
        Assert.Equal(_clock.Time, WelcomeBackData.Instance.model.lastLocalSessionDateTime);
    }

    [Fact]
    public void TheDailyGiftIsThereOnceADay_HoweverOftenItIsTapped()
    {
        _daily.UpdateLocalData();
        Assert.True(_daily.OnClaimReward());
        Assert.False(_daily.OnClaimReward());
        Assert.Equal(20, PlayerData.Coin);
        // 1904601600000 milliseconds are midnight UTC at the start of 10 May 2030. The cycle is
        // reported from the beginning of the day, not from the claim at 13:00.
        Assert.Matches("\"start_date\":1904601600000,.*\"time_interval\":24,\"reward_coins\":20", Assert.Single(_outside.Last).Values);
        _clock.Time = new(2030, 5, 10, 23, 59, 0);
        Assert.False(_daily.IsEligibleToGetReward());
        // The 11th and 12th pass without a claim. One minute into the 13th a single gift can be
        // claimed, not one for each missed day, and its cycle ends at the next midnight.
        _clock.Time = new(2030, 5, 13, 0, 1, 0);
        Assert.True(_daily.OnClaimReward());
        Assert.False(_daily.OnClaimReward());
        Assert.Equal(new DateTime(2030, 5, 14), DailyRewardData.Instance.model.lastClaimedCycleEndDateTime);
    }

    [Theory]
    [InlineData(365)]
    [InlineData(1)]
    public void AfterAClockRanAheadTheNextGiftComesOnTheNextRealDay(int daysAhead)
    {
        PlayerData.SessionCount = 2;
        _daily.UpdateLocalData();
        _clock.Time = Noon.AddDays(daysAhead);
        Assert.Equal((true, true), Start());
        _clock.Time = Noon;
        Assert.Equal((false, false), Start());
        // With the clock one day ahead, the gift of the 11th was already taken, so the next one
        // comes on the 12th. With 365 days ahead it must come on the 11th, not after a year.
        _clock.Time = Noon.AddDays(daysAhead == 1 ? 2 : 1);
        Assert.Equal((true, true), Start());

        (bool Gift, bool Week) Start()
        {
            _daily.UpdateLocalData();
            return (_daily.OnClaimReward(), DailyLoginGameAction.ShouldDisplay(_clock.Now));
        }
    }

    [Fact]
    public void ADailyGiftStaysAsItWasPromised()
    {
        _daily.UpdateLocalData();
        // The configuration changes after the current cycle was set up. The first claim still pays
        // 20 for a cycle of 24 hours; the claim on the next day pays 50 for one of 12 hours, which
        // makes 70 coins.
        DailyRewardConfigData.Instance.model =
            new() { isActive = true, firstLevelToShow = 12, rewardCycleInHours = 12, giftDataList = [new GiftData(50, 0, GiftType.Coin)] };
        _daily.OnClaimReward();
        Assert.Equal((20, 24), (PlayerData.Coin, (DailyRewardData.Instance.model.lastClaimedCycleEndDateTime - Noon.Date).TotalHours));
        _clock.Time = Noon.AddDays(1);
        _daily.OnClaimReward();
        Assert.Equal((70, 12), (PlayerData.Coin, _daily.GetCurrentSchedule().GetDurationInHours()));
    }

    [Fact]
    public void BeforeItsLevelThereIsNoDailyGift()
    {
        PlayerData.Progress = 11;
        _daily.UpdateLocalData();
        Assert.False(_daily.OnClaimReward());
        PlayerData.Progress = 12;
        // The level was reached while the service was running, so the local data is brought up to
        // date again before the claim.
        _daily.UpdateLocalData();
        Assert.True(_daily.OnClaimReward());
    }

    /// <summary>
    /// Scheme and host must both match, the parameter may stand anywhere in the query, and its
    /// value is unescaped. A malformed or empty link gives null, not an exception.
    /// </summary>
    [Theory]
    [InlineData("nelvora://welcome?gift=spring", "spring")]
    [InlineData("nelvora://welcome?from=mail&gift=a%20b", "a b")]
    [InlineData("nelvora://welcome", null)]
    [InlineData("nelvora://store?gift=spring", null)]
    [InlineData("https://welcome?gift=spring", null)]
    [InlineData("nelvora:// ?gift", null)]
    [InlineData("", null)]
    public void OnlyAWholeLinkBringsAGift(string link, string? id) => Assert.Equal(id, DeeplinkService.IdIn(link));

    [Fact]
    public void TheInvitationWaitsForSomeStarts_AndEndsWithAYes()
    {
        CommunityConfigData.Instance.model =
            new() { firstLevelToShow = 12, showAtSessionStartCount = 2, showAtLobbyReturnCount = 2, popupShownCooldown = 2 };
        var community = new CommunityService(new OutsideSender().Events);
        Assert.False(community.ShouldShowAtLobbyReturn());
        Assert.True(community.ShouldShowAtSessionStart());
        Assert.True(community.ShouldShowAtLobbyReturn());
        community.Invite(CommunityPopUpOpenLocation.SessionStart);
        // Asking is not free of effects: after the invitation, the cooldown of 2 uses up two
        // questions, and the third is answered with yes. Adding a call here would shift the
        // results.
        Assert.Equal([false, false, true], Enumerable.Range(0, 3).Select(_ => community.ShouldShowAtSessionStart()));
        community.OnJoin(CommunityPopUpOpenLocation.SessionStart);
        Assert.False(community.ShouldShowAtSessionStart());
    }

    [Fact]
    public void ChangingTheDevicesClockGivesNoOtherGift()
    {
        var time = new DefaultTimeProvider();
        time.OnServerTimeUpdated(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeSeconds());
        var before = DailyLoginGameAction.Today(time);
        DeviceClock.Offset = TimeSpan.FromDays(1);
        try
        {
            // The device's clock is now a day ahead of the server time given above. The range
            // allows only an hour, so a day taken from the device would fall outside it.
            Assert.InRange(DailyLoginGameAction.Today(time), before, before.AddHours(1));
        }
        finally
        {
            // The offset is static and would shift the clock for later tests too.
            DeviceClock.Offset = default;
        }
    }

    [Fact]
    public void TravellingWestGivesNoSecondGiftOnTheSameDay()
    {
        PlayerData.SessionCount = 2;
        using var zone = new Zone("Europe/Berlin");
        Assert.True(DailyLoginGameAction.ShouldDisplay(DateTime.SpecifyKind(Noon, DateTimeKind.Local)));
        // Storing and reading the model stands for a restart after the journey. Json.NET writes a
        // local time with its offset and by default converts it on reading, so midnight in Berlin
        // would come back as 23:00 of the day before in London. The second question must still be
        // answered with no.
        var kept = JsonConvert.SerializeObject(DailyLoginRewardData.Instance.model);
        using var elsewhere = new Zone("Europe/London");
        DailyLoginRewardData.Instance.model = JsonConvert.DeserializeObject<DailyLoginRewardDataModel>(kept)!;
        Assert.False(DailyLoginGameAction.ShouldDisplay(DateTime.SpecifyKind(Noon, DateTimeKind.Local)));
    }

    /// <summary>On these islands, the same moment lies on different days.</summary>
    [Fact]
    public void SwitchingBetweenDistantTimeZonesRepeatsNoGift()
    {
        PlayerData.SessionCount = 2;
        // At 10:30 UTC it is 00:30 on 11 May in Kiritimati, which is 14 hours ahead, and 23:30 on
        // 9 May in Pago Pago, 11 hours behind. Comparing dates for mere difference would give a
        // gift at each switch.
        Assert.Equal([true, false, false, false], ((string[])["Pacific/Kiritimati", "Pacific/Pago_Pago", "Pacific/Kiritimati", "Pacific/Pago_Pago"])
            .Select(static place =>
            {
                // The zone must be in force before ToLocalTime, which converts to whatever zone is
                // local at that moment.
                using var zone = new Zone(place);
                return DailyLoginGameAction.ShouldDisplay(new DateTime(2030, 5, 10, 10, 30, 0, DateTimeKind.Utc).ToLocalTime());
            }));
    }

    /// <summary>
    /// ShouldDisplay also moves the streak: the first call makes it 1. A day later it becomes 2;
    /// after two days a day was missed, so the week is shown but starts again at 1. On the same
    /// day, or with the clock set back, nothing is shown and the streak stays.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(0, 1)]
    [InlineData(2, 1)]
    [InlineData(-1, 1)]
    public void TheWeekGoesOnDayByDay(int daysLater, int expected)
    {
        PlayerData.SessionCount = 2;
        Assert.True(DailyLoginGameAction.ShouldDisplay(_clock.Now));
        _clock.Time = Noon.AddDays(daysLater);
        Assert.Equal(daysLater > 0, DailyLoginGameAction.ShouldDisplay(_clock.Now));
        Assert.Equal(expected, DailyLoginRewardData.Variables.streakCount);
    }
}
