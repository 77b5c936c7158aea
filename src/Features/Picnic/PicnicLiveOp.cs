using Core.Signal;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.LiveOps;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Features.Picnic;

/// <summary>Join, win some levels before the time is up, and the basket is yours.</summary>
public sealed class PicnicLiveOp(
    ILiveOpModelProvider<PicnicModel> models, IUserInfo user, IEventStage stage, ILiveOpsActivationService activation,
    IOfflineService offline, ITimeProvider time, ILogger logger, IAssetManager assets, IMetricsReporter metrics)
    : ScheduledLiveOp<PicnicData>(logger, assets, metrics), IActivationScheduledLiveOp
{
    public const string Type = "picnic";
    private const float PatienceSeconds = 60;

    private readonly Listeners _signals = new();
    private PicnicModel _model = null!;
    private EventIconData _icon = null!;
    private bool _wantsToJoin;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate;
    public bool Started => State == LiveOpEventState.Started && _model.HasJoined;

    private string PrizeId => LiveOpsUtility.GetLiveOpsClientRewardsId(Type, "", Id);

    public override void Tick() => _icon.Count(time.ServerTimeInMilliseconds, EndTime);

    // 1. It is known: its pictures are fetched, and its model is read.

    protected override bool ShouldWaitForAssetDownload() => true;
    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler() =>
        new RequiredAssetDownloadHandler(Id, AssetManager, [IconLook, PopupLook], Logger);

    protected override Task<bool> InitializeAsync()
    {
        // Others may play on this device.
        _model = models.Load($"{user.UserId}_{Id}");
        _icon = new EventIconData(Id, Data.Priority ?? 0, ShowPopup);
        // The game was ended between the prize and the word to the backend.
        if (stage.HasPaid(PrizeId))
            activation.DeactivateLiveOps(Id, parentId: null, completed: true);
        return Task.FromResult(!stage.HasPaid(PrizeId));
    }

    // 2. Its time has come: it shows itself.

    protected override Task StartAsync()
    {
        _signals.Listen<PreLevelWinSignal>(OnWin);
        Tick();
        _icon.BadgeIndicatorEnabled.Value = !_model.HasJoined;
        stage.ShowIcon(_icon, IconLook).Forget();
        if (_model.HasFirstAppearance)
            ShowPopup();
        return Task.CompletedTask;
    }

    private IAsset IconLook => stage.Find(Data.Theme, LiveOpConst.Icon, PicnicIcon.Address);
    private IAsset PopupLook => stage.Find(Data.Theme, LiveOpConst.Popup, PicnicPopup.Address);

    private void ShowPopup() => stage.ShowPopup(
        Id, _icon.Priority, PopupLook,
        new PicnicPopupData(_model.Wins, Data.Wins, Data.Prize, _icon.TimeLeft, _model.HasJoined ? null : Join),
        opened: _model.MarkFirstAppearance);

    // 3. The player takes part.

    private void Join() => JoinAsync().Forget();

    private async Task JoinAsync()
    {
        _wantsToJoin = true;
        var answer = offline.IsOffline ? null : await activation.ActivateLiveOps<PicnicData>(Id, parentId: null, PatienceSeconds);
        if (answer is not { IsSuccess: true, Data: { } data })
        {
            _wantsToJoin = false;
            Logger.Error($"Can't join the picnic, id: {Id}, error: {answer?.Error ?? "offline"}", nameof(PicnicLiveOp));
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.General);
            return;
        }
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Type, data);
        _model.Join();
        _icon.BadgeIndicatorEnabled.Value = false;
    }

    /// <summary>Runs while the win is being saved, so that after a crash either both the win and the prize are kept, or neither.</summary>
    private void OnWin(int level, int nextLevel, LevelDifficulty difficulty)
    {
        // The first win may come before the backend's answer.
        if (!_model.HasJoined && !_wantsToJoin)
            return;
        _model.CountWin();
        if (!_model.HasJoined || _model.Wins < Data.Wins)
            return;
        stage.Pay(
            PrizeId, Data.Prize, until: EndTime,
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.ActivationReward, isWithCachedDefaults: false));
        activation.DeactivateLiveOps(Id, parentId: null, completed: true);
        End();
    }

    // 4. It is over, for the player or for everybody.

    protected override Task EndAsync()
    {
        _signals.End();
        stage.Clear(Id);
        return Task.CompletedTask;
    }
}
