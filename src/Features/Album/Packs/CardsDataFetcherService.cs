/*
 * Sends requests for cards over the websocket and passes the replies on as a signal. Nothing ties
 * a reply to its request: InvokeGenerateCards only sends, and OnReceivedCards hears the channel
 * from InitializeAsync until DeinitializeAsync.
 */
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.CardsInventory.Runtime;

public interface ICardsDataFetcherService
{
    /// <summary>The answer comes as <see cref="CardGenerationReceivedSignal"/>, or not at all.</summary>
    void InvokeGenerateCards(CardGenerationRequestPayload payload);
}

public sealed class CardsDataFetcherService(IWebsocketRequestService requests, IWebSocketChannelService channels) : IService, ICardsDataFetcherService
{
    private const string Channel = "generatedCards", Topic = "cards-generation-service", Action = "generate";

    public Task InitializeAsync()
    {
        channels.Subscribe<CardGenerationResponsePayload>(Channel, OnReceivedCards);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        // Names the same channel, payload type and handler as InitializeAsync, and has to change
        // together with it.
        channels.Unsubscribe<CardGenerationResponsePayload>(Channel, OnReceivedCards);
        return Task.CompletedTask;
    }

    public void InvokeGenerateCards(CardGenerationRequestPayload payload) => requests.Send(Topic, Action, payload);

    private static void OnReceivedCards(CardGenerationResponsePayload reply) => SignalBus.Get<CardGenerationReceivedSignal>().Invoke(reply);
}
