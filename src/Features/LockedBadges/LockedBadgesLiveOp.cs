/*
 * Keeps one locked badge in the lobby while its live op runs. The picture is looked up when the
 * download handler is asked for, InitializeAsync makes the icon's data and starts listening, and
 * StartAsync activates the live op and then shows the icon. Progress and newly registered events
 * both lead to EndIfUnlocked, which ends the live op early. EndAsync hides the icon, but
 * deactivates the live op only if it is over for good.
 */
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.GameElementsAndFeature;

/// <summary>Shows a badge until the player has come far enough, or until there is what it announces.</summary>
public sealed class LockedBadgesLiveOp(
    ILiveOpsActivationService activation, IRemoteBundlesService bundles, IIconService icons,
    ILiveOpsIdentifierLookupService lookup, IPlayerProgress progress, IOfflineService offline,
    ITimeProvider time, ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : ScheduledLiveOp<LockedBadgesLiveOpData>(logger, assetManager, metrics)
{
    private const float PatienceSeconds = 60;

    private readonly Listeners _signals = new();
    private IAsset? _badge;
    /// <summary>
    /// Made in InitializeAsync, which must run before OnDataUpdated or StartAsync uses it.
    /// </summary>
    private LockedBadgeIconData _iconData = null!;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate;
    public IconContainerType IconContainerType => Data.LockedBadgeInfo.IconContainerType;

    /// <summary>
    /// With an UnlockLevel of 19, a progress of 19 is enough and 18 isn't. A registered event of
    /// the announced type and subtype counts as unlocked at any progress.
    /// </summary>
    private bool IsUnlocked => progress.GetProgress >= Data.LockedBadgeInfo.UnlockLevel || IsThere;
    private bool IsThere => lookup.IsEventTypeAndSubTypeRegistered(Data.LockedBadgeInfo.LockedType, Data.LockedBadgeInfo.LockedSubType);

    /// <summary>The badge only says when an event opens, which is also true without a connection.</summary>
    protected override bool NeedsEntrance => false;

    protected override bool ShouldWaitForAssetDownload() => true;

    protected override ILiveOpAssetDownloadHandler? GetAssetDownloadHandler()
    {
        UpdateAssets();
        return _badge == null ? null : new RequiredAssetDownloadHandler(Id, AssetManager, [_badge], Logger);
    }

    protected override Task<bool> InitializeAsync()
    {
        _iconData = new LockedBadgeIconData(Id, Data);
        _signals.Listen<LiveOpsTypeInfoRegisteredSignal>(EndIfUnlocked);
        _signals.Listen<ProgressIncreasedSignal>(EndIfUnlocked);
        return Task.FromResult(true);
    }

    protected override void OnDataUpdated(LockedBadgesLiveOpData liveOpData)
    {
        UpdateAssets();
        _iconData.Update(liveOpData);
    }

    protected override async Task StartAsync()
    {
        // The player may have come far enough before the listeners were set, so this is checked
        // before anything is activated or shown.
        if (IsUnlocked)
        {
            End();
            return;
        }
        // Offline, the badge is shown without activation. Online, a failed activation throws, so
        // the icon isn't reached.
        if (!offline.IsOffline)
            await TryActivateLiveOp();
        icons.ShowIcon(_badge, _iconData, IconContainerType).Forget();
    }

    /// <summary>If only the game has ended, or the event couldn't be entered, the badge comes again at the next start.</summary>
    protected override Task EndAsync()
    {
        _signals.End();
        icons.HideIcon(Id, IconContainerType).Forget();
        // EndTime is compared with the server's time in milliseconds, and the exact end already
        // counts as over.
        if (IsUnlocked || time.ServerTimeInMilliseconds >= EndTime)
            activation.DeactivateLiveOps(Id, parentId: null, completed: true);
        return Task.CompletedTask;
    }

    private async Task TryActivateLiveOp()
    {
        var answer = await activation.ActivateLiveOps<LockedBadgesLiveOpData>(Id, parentId: null, PatienceSeconds);
        if (answer is not { IsSuccess: true, Data: { } data })
            throw new InvalidOperationException($"Unable to activate locked badge live ops, id: {Id}, error: {answer.Error}");
        // Only the status is taken from the answer; the rest of Data stays and goes into the cache
        // with it.
        Data.Status = data.Status;
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType, Data);
    }

    private void EndIfUnlocked()
    {
        if (IsUnlocked)
            End();
    }

    /// <summary>
    /// Leaves _badge null if the theme, its asset list or an entry with the icon's name is missing;
    /// then there is no download handler either.
    /// </summary>
    private void UpdateAssets() =>
        _badge = Data.Theme?.ClientAssets?.Find(static asset => asset.Name == LockedBadgesConst.Icon) is { } look
            ? bundles.Register(look.Url).GetAsset(LockedBadgesConst.Icon)
            : null;
}
