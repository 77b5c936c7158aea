using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Friends.Gifts;

/// <summary>Gives the player one kind of the gifts that the operator sends to many at once. Features bind one for each kind that they know.</summary>
public interface IMassCompGiftHandler
{
    /// <summary>Raised by the handler when it is ready for the gifts that wait for it.</summary>
    event Action<IMassCompGiftHandler>? TriggerHandleGifts;
    string Type { get; }

    /// <summary>Sets the source of the next gifts.</summary>
    IMassCompGiftHandler SetSource(string source);

    /// <summary>May be called repeatedly with the same gifts, since it skips those that were already claimed.</summary>
    void HandleGifts(List<ReceivedGiftData> gifts);
}

public sealed class MassCompController : GameService
{
    private const string MassCompSource = "mass_comp";

    private readonly Dictionary<string, IMassCompGiftHandler> _handlers;
    private readonly IGiftsService _giftsService;
    private readonly ILogger _logger;

    public MassCompController(IMassCompGiftHandler[] handlers, IGiftsService giftsService, ILogger logger)
    {
        _giftsService = giftsService;
        _logger = logger;
        _handlers = handlers.ToDictionary(static handler => handler.Type);
        foreach (var handler in handlers)
            handler.TriggerHandleGifts += OnHandleGiftTriggered;
    }

    public override Task InitializeAsync()
    {
        Listen<PendingGiftsReceivedSignal>(CheckReceivedGifts);
        Listen<ReturnToLobbySignal>(CheckReceivedGifts);
        return Task.CompletedTask;
    }

    private void CheckReceivedGifts()
    {
        if (!_giftsService.TryGetReceivedGiftsBySource(MassCompSource, out var gifts))
            return;
        foreach (var kind in gifts.GroupBy(static gift => gift.Gift.Type))
        {
            if (_handlers.TryGetValue(kind.Key, out var handler))
                handler.SetSource(MassCompSource).HandleGifts([.. kind]);
            else
                _logger.Error($"[{GetType().FullName}] No Mass comp handler found for gift type {kind.Key}", "MassComp");
        }
    }

    private void OnHandleGiftTriggered(IMassCompGiftHandler handler)
    {
        if (_giftsService.TryGetReceivedGiftsBySource(MassCompSource, out var gifts)
            && gifts.Where(gift => gift.Gift.Type == handler.Type).ToList() is { Count: > 0 } own)
            handler.SetSource(MassCompSource).HandleGifts(own);
    }
}
