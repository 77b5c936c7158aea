using Data.DataBaseNS.RemoteDataNS;

namespace Data.DataBaseNS;

/// <summary>How far the player's coins have moved to the newer economy. Stored as numbers.</summary>
public enum MigrationStatus
{
    On = 0,
    Off = 1,
    Rollback = 2,
}

/// <summary>The heart of what is kept of a player. The names are those of the stored record; the earliest date means "never".</summary>
public sealed class PlayerModel : DataModel
{
    public int Progress;

    /// <summary>A second count of won levels; -1 while it isn't in use.</summary>
    public int Round = -1;
    [RemoteDataIgnore] public int progressAtSessionStart;
    [RemoteDataIgnore] public int lastProgressWhenInAppDone = 1;
    public int SessionCount;
    [RemoteDataIgnore] public int LevelStartCount;
    [RemoteDataIgnore] public int GivenGiftCount;

    public bool IsSoundOn = true;
    public bool isMusicOn = true;
    [RemoteDataIgnore] public bool isNotificationsOn;

    public int coin;
    [RemoteDataIgnore] public int diamond = 1;
    public int lotus;

    /// <summary>Coins that the player has, but hasn't seen arriving.</summary>
    [RemoteDataIgnore] public int coinQueue;
    [RemoteDataIgnore] public int lotusQueue;

    [RemoteDataIgnore] public bool isGoldDiggerOn;
    [RemoteDataIgnore] public int freeTicket;
    [RemoteDataIgnore] public int freeTicketAsSeconds;
    [RemoteDataIgnore] public DateTime freeTicketStartTime;

    public DateTime lastSession;
    public DateTime currentSession;
    public DateTime firstSession;
    [RemoteDataIgnore] public DateTime secondDayFirstSession;
    [RemoteDataIgnore] public bool isItFirstSession = true;

    public bool noAdsPurchased;
    public bool starterBundlePurchased;
    [RemoteDataIgnore] public bool coinSystemFirstOpen = true;
    [RemoteDataIgnore] public string previousVersion = "";
    [RemoteDataIgnore] public long interstitialImpressionCount;
    [RemoteDataIgnore] public string? initialProfile;
    [RemoteDataIgnore] public bool Phase2Synced;
    public bool isUserStartWithNewCoinsEconomy;
    public MigrationStatus coinMigrationStatus = MigrationStatus.Off;
    public bool ccpaToggleDisabled;
}
