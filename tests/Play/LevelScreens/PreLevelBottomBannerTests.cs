/*
 * Opens the banner below the popup before a level with two events, a race and a quest, and checks
 * which of them is shown as the race ends. The nested types replace the tournament's side: Events
 * offers both events, Look names the asset to load, and Banner is the view made from it. A score
 * signal makes the banner choose again, and Shown runs frames before it reads the names of the
 * views below the place.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Tournament.Runtime;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class PreLevelBottomBannerTests
{
    /// <summary>
    /// Each name serves as event id, event type, asset address, template and scene object. That is
    /// why the object's name is enough to tell which event is shown.
    /// </summary>
    private const string Race = "PreLevelBottomBannerTests.Race", Quest = "PreLevelBottomBannerTests.Quest";

    /// <summary>The backend may count the last level only when the popup before the next one is already open.</summary>
    [Fact]
    public void ARaceThatEndsMakesRoomForTheNextEvent()
    {
        using var host = new GameHost();
        // The templates have to be known before the banner opens, because it then loads its views
        // by these names.
        Templates.Scan(typeof(Banner).Assembly);
        var (place, events) = (new SceneObject("place"), new Events());
        host.World.Add(place);
        var banner = place.Add(new PreLevelBottomBanner(place, "test"));
        banner.Construct(new FakeAssets(), events);
        banner.Open();
        // The banner still loads.
        Score();
        // The score came during loading, so this also proves that choosing again doesn't leave two
        // banners.
        Assert.Equal([Race], Shown());
        // Changes nothing on the screen by itself. The banner asks again only with the next score.
        events.HasRaceEnded = true;
        Score();
        Assert.Equal([Quest], Shown());

        void Score() => SignalBus.Get<TournamentUserScoreChanged>().Invoke(Race);
        IEnumerable<string> Shown()
        {
            // Gives loading and replacing half a second, so each call also moves the game's time
            // on.
            host.Run(0.5f);
            return place.GetAllInChildren<Banner>().Select(static shown => shown.SceneObject.Name);
        }
    }

    private sealed class Banner : TournamentPreLevelView
    {
        [Template(Race)] public static SceneObject OfRace() => new SceneObject(Race).With(new Banner());
        [Template(Quest)] public static SceneObject OfQuest() => new SceneObject(Quest).With(new Banner());
        /// <summary>
        /// Left empty, because only the view's presence and name are checked.
        /// </summary>
        public override void Show(PreLevelProviderData tournament, ITournamentStanding standing) { }
    }

    private sealed record Look(IAsset PreLevelAsset) : ITournamentLook;

    private sealed class Events : ITournamentPreLevelProvider, ITournamentStandings
    {
        public bool HasRaceEnded { get; set; }

        /// <summary>
        /// Ignores the wanted types and hands out both events, the race first. The race's condition
        /// reads HasRaceEnded when it is asked, so data handed out earlier also follows a later
        /// change.
        /// </summary>
        public List<PreLevelProviderData> GetActiveEvents(params string[] eventTypes) => [Event(Race, () => !HasRaceEnded), Event(Quest, () => true)];
        public PreLevelProviderData? GetEventById(string eventId) => null;
        public ITournamentStanding? GetStanding(string source) => null;
        public void UnRegister(string eventId) { }
        public void Register(
            string eventId, string eventType, int priority, ITournamentStandings tournamentViewDataController,
            ITournamentLook viewController, object tournamentLiveOpModel)
        {
        }

        /// <summary>
        /// The priority is 0 for both, so it can't decide between them. That leaves their order and
        /// the condition.
        /// </summary>
        private PreLevelProviderData Event(string id, Func<bool> isShown) => new(id, id, 0, this, new Look(new AddressableAsset(id)), this, isShown);
    }
}
