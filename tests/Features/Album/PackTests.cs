/*
 * Checks how packs wait for drawn cards, how queued packs are opened, and what becomes of packs
 * and cards when albums change. The class passes itself to the provider as the fetcher, so a
 * request for cards lands in InvokeGenerateCards, and Draw answers it with a signal. Begin
 * registers an album, and Opened runs the host until a request ends. Provider and queue share one
 * active-album registry, so an album must have begun before a pack can be opened from it.
 */
using Core.Data.Runtime;
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Tests.Album;

/// <summary>Where packs get their cards. The test plays the part of the backend.</summary>
public sealed class PackTests : IDisposable, ICardsDataFetcherService
{
    /// <summary>
    /// Seasons begun here end at this value, and the expiry test passes the same value as the
    /// present moment.
    /// </summary>
    private const long End = 1000;

    private readonly GameHost _host = new();
    private readonly Listeners _signals = new();
    private readonly CardsActiveEvent _album = new(new EditorLogger());
    private readonly AlbumSeasonsDataModel _seasons = new(new DataModelDirtyObserver(), null!, new EditorLogger()) { Data = new() };
    private readonly PackContentProvider _packs;
    private readonly PacksQueueController _queue;
    /// <summary>
    /// While this is null, requests stay unanswered until the test calls Draw itself.
    /// </summary>
    private string? _drawnAtOnce;
    private int _asked;

    public PackTests()
    {
        var defaults = new ConfigDefaultsService(new Container());
        defaults.Init(null, new() { ["seasonal_album_card_generation_max_delay"] = "300" });
        _packs = new PackContentProvider(this, _album, defaults, new EditorLogger());
        _queue = new PacksQueueController(_packs, _album, _seasons, new EditorLogger());
        _packs.InitializeAsync();
        _queue.InitializeAsync();
        // The signal is sent after both services are initialized, so that they can already hear
        // it.
        SignalBus.Get<global::Core.Signal.OnProfileFetchedSignal>().Invoke();
    }

    public void Dispose()
    {
        _packs.DeinitializeAsync();
        _queue.DeinitializeAsync();
        _signals.End();
        _host.Dispose();
    }

    [Fact]
    public void CardsDrawnForOneAlbumAreNotOpenedInTheNext()
    {
        Begin("spring", priority: 2);
        Draw("spring", "silver", "tulip");
        Begin("summer", priority: 1);
        // Summer has the lower priority number and is the one served. The tulip drawn for spring
        // must not satisfy this request, so it stays open until summer's own draw.
        var opening = _packs.GetCardsOrNullAsync("silver");
        _host.Run(0.05f);
        Assert.False(opening.IsCompleted);
        Draw("summer", "silver", "sunflower");
        Assert.Equal("sunflower", Opened(opening));
    }

    [Fact]
    public void APackThatTheDrawLacksFailsAtOnceAndOpensWithTheNext()
    {
        Begin("spring", priority: 1);
        Draw("spring", "bronze", "daisy");
        Assert.Null(Opened(_packs.GetCardsOrNullAsync("gold")));
        // The failure before isn't remembered: this request waits for a new draw instead of
        // returning null again.
        var opening = _packs.GetCardsOrNullAsync("gold");
        Draw("spring", "gold", "rose");
        Assert.Equal("rose", Opened(opening));

        // The rose was handed out once, so the same draw has nothing left for gold.
        Assert.Null(Opened(_packs.GetCardsOrNullAsync("gold")));
    }

    [Fact]
    public void WaitingPacksAreOpenedOnceThoughTwoAskForIt()
    {
        // From here on each request is answered inside the call that makes it.
        _drawnAtOnce = "tulip";
        var season = Begin("spring", priority: 1);
        var (cards, left) = (new List<string>(), new List<int>());
        _signals.Listen<AddCardsToInventorySignal>((AddCardsToInventoryPayload added) =>
        {
            cards.AddRange(added.Cards);
            // The pack is removed at the same moment as its cards arrive.
            left.Add(season.GetQueuedPacks().Count);
        }, "spring");
        for (var i = 0; i < 3; i++)
            season.PushPack("silver", null);
        SignalBus.Get<CardsSilentClaimStartSignal>().Invoke();
        SignalBus.Get<CardsSilentClaimStartSignal>().Invoke();
        _host.WaitFor(() => season.GetQueuedPacks().Count == 0);
        _host.Run(0.5f);
        Assert.Equal(["tulip", "tulip", "tulip"], cards);
        // The queue is already shorter when the cards arrive: 3 packs leave 2, then 1, then 0. A
        // pack opened twice would add a fourth entry.
        Assert.Equal([2, 1, 0], left);
        Assert.True(_asked >= 3);
    }

    /// <summary>A finished round ends together with the next one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheNextAlbumOpensWhatNoneCouldTake(bool isFirstRoundOver)
    {
        if (isFirstRoundOver)
            Begin("spring, first round", priority: 1);
        // No album is running in the first case, and a finished round holds the two packs in the
        // second.
        SignalBus.Get<AddPackToQueueSignal>().Invoke([new GenericRewardPackData("silver", 2)], null);
        if (isFirstRoundOver)
            _album.UnRegister("spring, first round");
        // Expired seasons are cleared before their packs are brought over, so the packs must
        // survive the clearing.
        _seasons.ClearExpiredData(End);
        _seasons.BringPacksTo("spring", End, ["silver"]);
        Assert.Equal(2, Begin("spring", priority: 1).GetQueuedPacks().Count);
    }

    /// <summary>The backend's records replace all others, even those of the running album.</summary>
    [Fact]
    public void AnAlbumUnknownToTheBackendContinuesEmpty()
    {
        var season = Begin("spring", priority: 1);
        season.AddCard("tulip");
        // The season object outlives its record. It must count from zero and still accept cards,
        // rather than hold on to the replaced data.
        _seasons.Data = new AlbumSeasonsData { Seasons = [] };
        Assert.Equal(0, season.GetCardAmount("tulip"));
        season.AddCard("tulip");
        Assert.True(season.IsNewCard("tulip"));
    }

    void ICardsDataFetcherService.InvokeGenerateCards(CardGenerationRequestPayload payload)
    {
        _asked++;
        // Single throws unless the request names exactly one album.
        if (_drawnAtOnce is { } card)
            Draw(payload.Albums.Keys.Single(), "silver", card);
    }

    private AlbumSeasonDataModel Begin(string album, int priority)
    {
        var season = new AlbumSeasonDataModel(album, _seasons);
        season.Initialize(End);
        _album.Register(new CardsEvent(album, priority, "", null!, season, null!, CancellationToken.None));
        return season;
    }

    private static void Draw(string album, string pack, string card) => SignalBus.Get<CardGenerationReceivedSignal>().Invoke(
        new() { Albums = new() { [album] = new() { Packs = new() { [pack] = new() { Cards = [new() { CardId = card }] } } } } });

    /// <summary>
    /// Gives the name of the pack's card, or null if the request failed. Single also fails the test
    /// if a pack brings more than one card.
    /// </summary>
    private string? Opened(Task<List<GenericRewardCardData>?> opening)
    {
        _host.WaitFor(() => opening.IsCompleted);
        return opening.GetAwaiter().GetResult()?.Single().Name;
    }
}
