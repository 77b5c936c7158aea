/*
 * Plays card packs in a hosted game and checks the texts on screen and the seconds on the game's
 * clock. Most tests go through Open, which builds a set, shows the popup and usually taps it once,
 * and then wait for "Collect", the sign that the cards have been shown. The timing tests compare
 * durations between runs in the same host, so they destroy a popup before they open the next.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Gallery;
using Quillfen.Nelvora.Common;

namespace Nelvora.Features.Tests.Album;

/// <summary>Opening a card pack, as the player sees it.</summary>
public sealed class CardPackTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so tests share no host, clock or
    /// screen.
    /// </summary>
    private readonly ScreenHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>The set has five cards. The player had two of them, and now gets one of these again and two new ones.</summary>
    [Fact]
    public void EachCardTellsWhetherThePlayerHadItAndTheSetGrows()
    {
        Open(["a", "b", "c", "d", "e"], had: ["a", "b"], pack: ["b", "c", "d"]);
        // Checked just after the tap, since the labels must not give away the cards before they
        // are revealed.
        Assert.False(_host.Shows("New!") || _host.Shows("+1"));
        _host.Game.WaitFor(() => _host.Shows("Collect"));
        _host.Run(1);
        Assert.True(_host.Shows("New!") && _host.Shows("+1") && _host.Shows("4/5") && _host.Shows("Only 1 to go!"));
    }

    [Fact]
    public void ACardThatComesTwiceIsNewOnce()
    {
        // The first "a" is new and the second finds one copy already there, hence "+1". The set
        // counts different cards, so it stands at 1/2.
        Open(["a", "b"], had: [], pack: ["a", "a"]);
        _host.Game.WaitFor(() => _host.Shows("Collect"));
        _host.Run(1);
        Assert.True(_host.Shows("New!") && _host.Shows("+1") && _host.Shows("1/2"));
    }

    [Fact]
    public void CardsThatThePlayerHadBeforeCount()
    {
        // The label tells how many copies there were before this card: 3 for the first "a", 4 for
        // the second, though the set already holds all 5.
        Open(["a", "b"], had: ["a", "a", "a"], pack: ["a", "a"]);
        _host.Game.WaitFor(() => _host.Shows("Collect"));
        Assert.True(_host.Shows("+3") && _host.Shows("+4"));
    }

    [Fact]
    public void APackThatIsTappedInItsFallAsksForNoOtherTap()
    {
        Open(["a", "b"], had: [], pack: ["a"], tapAfter: 0.2f);
        _host.Game.WaitFor(() => _host.Shows("Collect"));
        Assert.False(_host.Shows("Tap to open"));
    }

    [Fact]
    public void APackThatFollowsAnotherOpensByItself_AndFaster_MoreSoAfterATap()
    {
        // Shared by the three rounds, because a popup can only know of an earlier pack through it.
        // Open would otherwise make a new one each time.
        var albums = new CardsActiveEvent(null!);
        var first = SecondsUntilCollected(tapAfter: 0.5f);
        var second = SecondsUntilCollected(tapAfter: null);
        var hurried = SecondsUntilCollected(tapAfter: 0.2f);
        Assert.True(first > second + 2 && second > hurried + 2);

        double SecondsUntilCollected(float? tapAfter)
        {
            // Taken before Open, so the seconds before the tap count too.
            var start = _host.Game.Clock.UnscaledNow;
            var popup = Open(["a", "b", "c", "d", "e"], had: [], pack: ["a", "b", "c", "d", "e"], tapAfter, albums: albums);
            _host.Game.WaitFor(() => _host.Shows("Collect"));
            var seconds = _host.Game.Clock.UnscaledNow - start;
            _host.Run(1);
            // Cleared before the tap, or the wait below could end at once on the value of an
            // earlier round.
            albums.LastPackCollected = null;
            _host.Tap("Collect");
            _host.Game.WaitFor(() => albums.LastPackCollected != null);
            popup.SceneObject.DestroyNow();
            return seconds;
        }
    }

    [Fact]
    public void ATapShowsAllCardsEarlier()
    {
        var patient = SecondsOf(taps: 0);
        var hurried = SecondsOf(taps: 1);
        Assert.True(patient > hurried + 1 && hurried > SecondsOf(taps: 2));
    }

    [Fact]
    public void ARareCardIsNoFeastIfThePlayerHadIt()
    {
        string[] all = ["a", "b", "c", "d", "e"];
        Assert.True(SecondsOf(taps: 0, stars: 5) > SecondsOf(taps: 0, stars: 1) + 1);
        // With every card owned beforehand, five stars may take at most 0.1 seconds more or less
        // than one.
        Assert.Equal(SecondsOf(taps: 0, stars: 1, had: all), SecondsOf(taps: 0, stars: 5, had: all), 0.1);
    }

    /// <summary>After a mission's prize, reports include the state of its event. That must not continue in other popups.</summary>
    [Fact]
    public void ReportsOfThePacksExplanationDontMixWithOthers()
    {
        // The popup gets this very dictionary, so a key that it added for its own reports would
        // show up here.
        var told = new Dictionary<string, object> { ["current_mission_index"] = 3 };
        _host.Open<PackInfoPopup>(new TooltipAnalyticData("", "trip", 3, told));
        _host.Run(1);
        _host.Tap("OK");
        Assert.Equal(["current_mission_index"], told.Keys);
    }

    /// <summary>
    /// Measures from two seconds after the opening tap until "Collect" shows. The taps counted here
    /// come on top of that first one.
    /// </summary>
    private double SecondsOf(int taps, int stars = 1, string[]? had = null)
    {
        var popup = Open(["a", "b", "c", "d", "e"], had ?? [], pack: ["a", "b", "c", "d", "e"], stars: stars);
        _host.Run(2);
        var start = _host.Game.Clock.UnscaledNow;
        for (; taps > 0; taps--)
            _host.Tap("Tap to open");
        _host.Game.WaitFor(() => _host.Shows("Collect"));
        popup.SceneObject.DestroyNow();
        return _host.Game.Clock.UnscaledNow - start;
    }

    /// <summary>
    /// Shows the pack and returns while the popup is still running. A null tapAfter sends no tap,
    /// for packs that must open by themselves.
    /// </summary>
    private CardPackPopup Open(string[] all, string[] had, List<string> pack, float? tapAfter = 1, int stars = 1, CardsActiveEvent? albums = null)
    {
        var set = new SetViewData { SetId = "pond" };
        foreach (var id in all)
        {
            // The amount already includes the pack: three copies before and two in the pack make
            // 5, so the popup has to work out the earlier count itself.
            var amount = had.Count(card => card == id) + pack.Count(card => card == id);
            set.CardsData[id] = new() { Id = id, Rarity = stars, Amount = amount, IsExists = amount > 0 };
        }
        set.CollectedCards.Value = set.CardsData.Values.Count(static card => card.IsExists);
        var popup = IdleService.Serve(new CardPackPopup(), albums ?? new(IdleService.Of<ILogger>()));
        _host.Game.World.Add(popup.SceneObject);
        popup.ShowCards(pack, [set]);
        popup.ShowAsync().Forget();
        if (tapAfter is { } seconds)
        {
            _host.Run(seconds);
            _host.Tap("Tap to open");
        }
        return popup;
    }
}
