using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>The way to the piggies, from the moment on at which one needs help. It calls when there is something new to play, or a prize.</summary>
public sealed class SaveThePiggyIconViewController : MiniGameIconViewController
{
    public const string Address = "STP_LobbyBadge";

    private ISaveThePiggyNotificationController? _notifications;
    private ISaveThePiggyDataProvider? _dataProvider;
    private ISaveThePiggyCooldownController? _cooldown;
    private int _prizes;

    public override bool IsReady => _dataProvider?.GetCurrentlyUnlockedStageIndices().Count > 0;

    protected override (string Picture, string Amount)? Standing =>
        _dataProvider is { } stages ? ("pig", $"{stages.CompletedStages.Count}/{stages.GetStagesViewData(stages.CurrentStageIndex).Count}") : null;

    protected override int UnclaimedRewards => _prizes;

    protected override bool CanPlay =>
        _cooldown?.IsActive != true && _dataProvider is { } stages && stages.GetCurrentlyUnlockedStageIndices().Contains(stages.CurrentStageIndex);

    [Template(Address)]
    public SaveThePiggyIconViewController() : base("savePiggy", "Rescue", "star", Pieces.Blue) { }

    [Inject]
    public void Inject(
        ISaveThePiggyNotificationController? notifications = null,
        ISaveThePiggyDataProvider? dataProvider = null, ISaveThePiggyCooldownController? cooldown = null) =>
        (_notifications, _dataProvider, _cooldown) = (notifications, dataProvider, cooldown);

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        Listen<SaveThePiggyUpdateIndicatorsSignal>(UpdateIndicators, data.Id);
        Listen<ProgressIncreasedSignal>(static () => SignalBus.Get<LegacyIconStateChangedSignal>().Invoke());
        _notifications?.OnViewInit();
    }

    private void UpdateIndicators(SaveThePiggyUpdateIndicatorsPayload payload)
    {
        if (IconData is not EventIconData icon)
            return;
        _prizes = _dataProvider?.GetStagesViewData(_dataProvider.CurrentStageIndex).Count(static stage => stage.HasPrize) ?? 0;
        icon.IsDue = _prizes > 0;
        icon.BadgeIndicatorEnabled.Value = icon.IsDue || payload.ShowInfoIndicator;
    }
}
