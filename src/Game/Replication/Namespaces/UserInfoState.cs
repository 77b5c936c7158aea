/*
 * Carries the player's settings, session times, app version and public profile between three data
 * models and the record of the domain "userInfo". SerializeInternal gathers the fields of
 * PlayerModel, WelcomeBackDataModel and LiveEventCredentialsDataModel into one flat record.
 * Deserialize spreads them out again and leaves the profile part to Read. Times are Unix
 * milliseconds in the record and date values in the models.
 */
using Data.DataBaseNS;
using Modules.LiveEvent.Scripts;
using Modules.WelcomeBack.Scripts.Data;
using Newtonsoft.Json;
using Quillfen.Nelvora.States.Converter;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "userInfo".</summary>
public sealed class UserInfoStateData : State
{
    public bool NoAdsPurchased { get; set; }
    public bool IsMusicOn { get; set; }
    public bool IsSoundOn { get; set; }
    public int SessionCount { get; set; }
    public long LastSession { get; set; }
    public long FirstSession { get; set; }
    public long LastLocalSessionDateTime { get; set; }
    public string? NickName { get; set; }
    public int ProfilePicture { get; set; }
    /// <summary>
    /// Read and written through SafeIntConverter, unlike the plain numbers around it.
    /// </summary>
    [JsonConverter(typeof(SafeIntConverter))] public int FrameIndex { get; set; }
    public long CurrentSession { get; set; }
    public bool IsUserStartWithNewCoinsEconomy { get; set; }
    public MigrationStatus CoinMigrationStatus { get; set; }
    /// <summary>
    /// Null means that the record has no version, and the player's own is then kept.
    /// </summary>
    public string? AppVersion { get; set; }
    public bool Phase2Synced { get; set; }
    public bool ccpaToggleDisabled { get; set; }
    public string? AvatarUrl { get; set; }
    public bool ShouldUseSocialName { get; set; }
    public bool ShouldUseSocialAvatar { get; set; }
}

public sealed class UserInfoState : StateServiceBase<UserInfoStateData>
{
    /// <summary>
    /// Public, so that other code can refer to this domain without repeating the text.
    /// </summary>
    public const string Name = "userInfo";

    /// <summary>
    /// The scope has the type of each model that the two methods below ask the provider for.
    /// </summary>
    public UserInfoState(ILogger logger) : base(logger) =>
        DataModelScope = [typeof(PlayerModel), typeof(WelcomeBackDataModel), typeof(LiveEventCredentialsDataModel)];

    public override string Domain => Name;
    public override bool IsMigratedFromLegacy => true;

    protected override UserInfoStateData SerializeInternal(IDataModelProvider provider)
    {
        // The profile lives in the credentials, not in the player, although the record puts both
        // on one level.
        var (player, credentials) = (provider.Get<PlayerModel>()!, provider.Get<LiveEventCredentialsDataModel>()!);
        return new UserInfoStateData
        {
            NoAdsPurchased = player.noAdsPurchased,
            IsMusicOn = player.isMusicOn,
            IsSoundOn = player.IsSoundOn,
            SessionCount = player.SessionCount,
            LastSession = StateTimeUtility.ToUnixTimeMillisecondsSafe(player.lastSession),
            FirstSession = StateTimeUtility.ToUnixTimeMillisecondsSafe(player.firstSession),
            LastLocalSessionDateTime = StateTimeUtility.UniversalToUnixTimeMillisecondsSafe(
                provider.Get<WelcomeBackDataModel>()!.lastLocalSessionDateTime),
            NickName = credentials.name,
            ProfilePicture = credentials.iconId,
            FrameIndex = credentials.frameIndex,
            CurrentSession = StateTimeUtility.ToUnixTimeMillisecondsSafe(player.currentSession),
            IsUserStartWithNewCoinsEconomy = player.isUserStartWithNewCoinsEconomy,
            CoinMigrationStatus = player.coinMigrationStatus,
            AppVersion = player.Version,
            Phase2Synced = player.Phase2Synced,
            ccpaToggleDisabled = player.ccpaToggleDisabled,
            AvatarUrl = credentials.AvatarUrl,
            ShouldUseSocialName = credentials.ShouldUseSocialName,
            ShouldUseSocialAvatar = credentials.ShouldUseSocialAvatar,
        };
    }

    protected override void Deserialize(UserInfoStateData data, IDataModelProvider provider)
    {
        // Values of the record replace those of the player, zeros and false included; only the
        // version has a fallback.
        var player = provider.Get<PlayerModel>()!;
        player.noAdsPurchased = data.NoAdsPurchased;
        player.isMusicOn = data.IsMusicOn;
        player.IsSoundOn = data.IsSoundOn;
        player.SessionCount = data.SessionCount;
        // The three session times of the player come back through ToLocal, while the welcome-back
        // time below uses ToUniversal. Keep each with its own helper, since the models hold
        // different kinds of time.
        player.lastSession = StateTimeUtility.ToLocal(data.LastSession);
        player.firstSession = StateTimeUtility.ToLocal(data.FirstSession);
        player.currentSession = StateTimeUtility.ToLocal(data.CurrentSession);
        provider.Get<WelcomeBackDataModel>()!.lastLocalSessionDateTime = StateTimeUtility.ToUniversal(data.LastLocalSessionDateTime);
        player.isUserStartWithNewCoinsEconomy = data.IsUserStartWithNewCoinsEconomy;
        player.coinMigrationStatus = data.CoinMigrationStatus;
        // A record without a version must not wipe the one that the player has: null over "1.2"
        // leaves "1.2".
        player.Version = data.AppVersion ?? player.Version;
        player.Phase2Synced = data.Phase2Synced;
        player.ccpaToggleDisabled = data.ccpaToggleDisabled;
        Read(data, provider.Get<LiveEventCredentialsDataModel>()!);
    }

    /// <summary>
    /// Copies the profile part of the record into the credentials. The avatar address may be null
    /// and is passed on as it is, while a missing nickname is replaced.
    /// </summary>
    private static void Read(UserInfoStateData data, LiveEventCredentialsDataModel credentials)
    {
        // Not stored in the record but derived from the nickname: "Ann" gives true, a null or
        // empty name gives false. Any rule for when a profile counts as entered has to work from
        // the record's fields, because SerializeInternal doesn't write this flag.
        credentials.entered = !string.IsNullOrEmpty(data.NickName);
        // Keeps the name non-null for code that reads the credentials.
        credentials.name = data.NickName ?? "";
        credentials.iconId = data.ProfilePicture;
        credentials.frameIndex = data.FrameIndex;
        credentials.AvatarUrl = data.AvatarUrl;
        credentials.ShouldUseSocialName = data.ShouldUseSocialName;
        credentials.ShouldUseSocialAvatar = data.ShouldUseSocialAvatar;
    }
}
