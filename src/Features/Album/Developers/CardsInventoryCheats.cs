/*
 * Shows developers the experience that the backend reports for the running album. A new active
 * album moves the inventory listener to its event id and starts a request, as do changes of the
 * inventory, opening the popup and its button. The requests run through Fetch, which stores the
 * number and refreshes the label.
 */
using Modules.CardsLiveOp.Runtime.Service;
using Nelvora.Game.Gallery.Developers;
using Newtonsoft.Json;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.CardsInventory;

public sealed class CardsCheatsInstaller : IDeveloperInstaller
{
    public void InstallBindings(Container container) => container.Bind<CardsInventoryCheats>().AsInterfaces().AsSelf().Single();
}

/// <summary>By the id of the album's event.</summary>
public sealed record CardsCollectedXpResponse([property: JsonProperty("albums")] Dictionary<string, int>? Albums);

/// <summary>Asks the backend how much the cards of the running album are worth to it: it draws the next ones by that.</summary>
public sealed class CardsInventoryCheats(
    HttpProxyFactory http, IBackendConfiguration _backendConfiguration, IUserInfo _userInfo, CardsActiveEvent _album)
    : GameService, IDeveloperTool
{
    private readonly HttpProxy _httpProxy = http.Create();
    /// <summary>
    /// Holds the listener for one event id and is replaced as a whole when the album changes.
    /// </summary>
    private Listeners _inventory = new();
    private SceneObject? _popup;
    private LocalizedText? _shown;
    private string _eventId = "";

    public int CollectedXp { get; set; }
    public string Name => "Album's experience";

    public override Task InitializeAsync()
    {
        Listen<CardsUpdateActiveEventSignal>(OnActiveEventUpdated);
        // The album began before this tool was created.
        if (_album.IsActive)
            OnActiveEventUpdated(_album.EventId);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _inventory.End();
        return base.DeinitializeAsync();
    }

    public void Open(SceneObject place)
    {
        _shown = Label("", Title.On(Violet), 800);
        place.Add(_popup = ToolPopup.Make("Album", 620, Close, _shown.Top(210), Button("Ask again", RefreshCollectedCardsXp, Blue).Bottom(60)));
        // The last known number appears at once, and the reply replaces it later.
        Show();
        RefreshCollectedCardsXp();
    }

    public void RefreshCollectedCardsXp() => Fetch().Forget();

    private void OnActiveEventUpdated(string eventId)
    {
        // Without this, updates of the previous album would go on starting requests.
        _inventory.End();
        _inventory = new();
        _eventId = eventId;
        _inventory.Listen<CardsInventoryUpdatedSignal>(RefreshCollectedCardsXp, eventId);
        RefreshCollectedCardsXp();
    }

    private async Task Fetch()
    {
        // With no cards to send there is no request, and number and label stay as they are.
        if (CardGenerationRequestPayload.MapCardsToEvents(_album.ActiveEvent) is not { } cards)
            return;
        // The user's id is escaped so that a character such as a slash can't split the path.
        var address = new Uri(
            new Uri(_backendConfiguration.CheatsApiGatewayHostName),
            $"cheats-api/v1/users/{Uri.EscapeDataString(_userInfo.UserId)}/cards-generation/xp");
        var reply = await _httpProxy.Post<CardsCollectedXpResponse>(address, cards);
        // The id is read after the wait, so it is that of the album active by then. Without an
        // entry for it the last number stays.
        if (reply?.Albums?.TryGetValue(_eventId, out var xp) == true)
            CollectedXp = xp;
        Show();
    }

    private void Close() => _popup?.Destroy();

    private void Show()
    {
        // Requests also run before the popup is first opened and after it is closed, when there is
        // no label to write to.
        if (_shown.Alive())
            _shown.SetNonLocalizedText(_album.IsActive ? $"{CollectedXp}" : "No album runs");
    }
}
