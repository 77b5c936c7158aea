using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Offers;

/// <summary>The way to the piggy bank, with the coins in it.</summary>
public sealed class LobbyScreenPiggyBank : GameView
{
    private readonly LocalizedText coinAmountTextMeshProUgui = Label("", Words.On(Violet), 160);
    private readonly LocalizedText _gainText = Label("", Number.At(62), 176);
    private readonly SceneObject fullSign;
    private readonly ScenarioBase _gainScenario;
    private IOfflineService? _offline;
    private int _coinsSeen;

    /// <summary>The lock shows that the player doesn't own the coins yet.</summary>
    public LobbyScreenPiggyBank()
    {
        SceneObject gain;
        var button = SideButton("piggy", coinAmountTextMeshProUgui, OnClick, Violet).SceneObject;
        button.Add(Icon("lock", 62).At(44, 12));
        button.Add(fullSign = Tag("Full!", 184, Orange, 54).Whole.Top(-50).Off());
        button.Add(gain = _gainText.Whole.Top(-110).Off());
        button.With(this);
        _gainScenario =
        [
            Show(gain), Pop(gain), Wait(0.6f), Meanwhile(Move(gain, y: -120)), Fade(gain, 0, from: 1), Hide(gain),
            Pulse(button, 1.12f, 0.3f),
        ];
    }

    [Inject]
    public void Construct(IOfflineService? offline = null) => _offline = offline;

    public void Initialize(bool isActive, bool isFull, int currentAmount)
    {
        (SceneObject.Active, fullSign.Active) = (isActive, isFull);
        coinAmountTextMeshProUgui.SetNonLocalizedText(currentAmount.ToLocalizedIntFormatNumber("N0"));
    }

    protected override void OnStart()
    {
        _coinsSeen = PiggyBankData.Coins;
        Listen<LobbyReturnActionsEndSignal>(ShowGain);
        EventManager.PiggyBankCoinChanged += Refresh;
        AtEnd(() => EventManager.PiggyBankCoinChanged -= Refresh);
    }

    private void Refresh()
    {
        Initialize(PiggyBankData.ShouldShowButtonAtLobby(), PiggyBankData.IsPiggyBankFull(), PiggyBankData.Coins);
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }

    /// <summary>Coins from wins fall into the piggy bank only after everything else has been counted, so that the player notices them.</summary>
    private void ShowGain()
    {
        var gain = PiggyBankData.Coins - _coinsSeen;
        _coinsSeen = PiggyBankData.Coins;
        if (gain <= 0 || !SceneObject.Active)
            return;
        _gainText.SetNonLocalizedText($"+{gain} <sprite=coin>");
        _gainScenario.ExecuteSafe();
    }

    private void OnClick()
    {
        if (_offline?.RefuseOffline(FloatingMessageType.PurchaseUnavailable) != true)
            UIContainer.Instance?.screenManager?.OpenScreen(PiggyBankPopUpArguments.ScreenName, new PiggyBankPopUpArguments(RequestFrom.UserClick, forced: false));
    }
}
