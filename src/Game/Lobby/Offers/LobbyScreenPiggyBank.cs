/*
 * Builds a side button that opens the piggy bank's popup and shows how full the bank is.
 * Initialize sets the whole state from its arguments, and Refresh calls it with the current
 * PiggyBankData when the coin event fires. OnStart only subscribes, so the first state has to come
 * from a call of Initialize or from that event.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Offers;

/// <summary>
/// The way to the piggy bank, which is an offer like those in the store. It never counts what a win has put
/// in: the coins would seem the player's own.
/// </summary>
public sealed class LobbyScreenPiggyBank : GameView
{
    private readonly LocalizedText coinAmountTextMeshProUgui = Label("", Words.On(Violet), 160);
    private readonly SceneObject fullSign, _lock;
    private IOfflineService _offline = null!;

    public LobbyScreenPiggyBank()
    {
        var button = SideButton("piggy", coinAmountTextMeshProUgui, OnClick, Violet).SceneObject;
        button.Add(_lock = Icon("lock", 62).At(44, 12).SceneObject);
        button.Add(fullSign = Tag("Full!", 184, Red, 54).Whole.Top(-50).Off());
        button.With(this);
    }

    [Inject]
    public void Construct(IOfflineService offline) => _offline = offline;

    public void Initialize(bool isActive, bool isFull, int currentAmount)
    {
        SceneObject.Active = isActive;
        fullSign.Active = isFull;
        // Either the lock or the sign is seen: a full bank loses the lock and gets the sign.
        _lock.Active = !isFull;
        coinAmountTextMeshProUgui.SetNonLocalizedText(currentAmount.ToLocalizedIntFormatNumber("N0"));
    }

    protected override void OnStart()
    {
        EventManager.PiggyBankCoinChanged += Refresh;
        // Without this, the event would go on calling a view that has ended.
        AtEnd(() => EventManager.PiggyBankCoinChanged -= Refresh);
    }

    private void Refresh()
    {
        Initialize(PiggyBankData.ShouldShowButtonAtLobby(), PiggyBankData.IsPiggyBankFull(), PiggyBankData.Coins);
        // Comes after Initialize, so listeners find the new visibility.
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }

    private void OnClick()
    {
        // True means that the player was refused, and then no popup opens.
        if (!_offline.RefuseOffline(FloatingMessageType.PurchaseUnavailable))
            UIContainer.Instance?.screenManager?.OpenScreen(
                PiggyBankPopUpArguments.ScreenName, new PiggyBankPopUpArguments(RequestFrom.UserClick, forced: false));
    }
}
