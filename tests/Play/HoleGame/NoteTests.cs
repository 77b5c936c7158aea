/*
 * Checks the short notes that fly up near the hole and the lock that names the size needed for a
 * thing above it. Game signals go to the displayer, which passes flying notes on as another
 * signal; the text view shows them with objects from a pool. The hole and the level are fakes that
 * answer by the name of the member called. Cover and Free change what lies over the hole and let
 * time pass, since most rules here are about how long something lasts.
 */
using System.Globalization;
using System.Numerics;
using Core.ObjectPool;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.HoleGame.Rules;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class NoteTests : RulesFixture
{
    /// <summary>The place of the level's items: behind the thing that covers the hole, seen from the hole.</summary>
    private static readonly Vector3 Beyond = new(0, 0, 7.5f);

    private readonly ScreenHost _screen;
    /// <summary>
    /// Failures raised while the host runs are collected here, so a test can go on after them and
    /// count them.
    /// </summary>
    private readonly List<Exception> _errors = [];
    private readonly SceneObject _anchor = Group(0, 0).With(new OverHole());
    private readonly HoleGameItemView _thing = new();
    /// <summary>
    /// What lies over the hole now, by item index. The fake hole reads it at each question, so a
    /// change counts from the next frame.
    /// </summary>
    private readonly Dictionary<int, HoleCover> _covers = [];
    private readonly HoleGameNotificationDisplayer _displayer;
    private Vector3 _hole;

    public NoteTests()
    {
        // The templates below are created from known parts, so the parts are registered first.
        GameParts.MakeKnown();
        Host.Failed += _errors.Add;
        _screen = new ScreenHost(Host);
        var pool = new ObjectPoolImpl(Logger, []);
        pool.InitializeAsync().Forget();
        // The last template is an empty object without the parts a note needs. The note for a
        // level-up signal uses it and fails, while the other kinds work.
        pool.Register(new ObjectPoolConfiguration<SceneObject>
        {
            Id = "HoleGamePool",
            ActivateOnGet = true,
            PoolElements =
            [
                new() { id = "ExperienceFlyingItem", Template = Templates.Create("ExperienceFlyingItem") },
                new() { id = "CoinFlyingItem", Template = Templates.Create("CoinFlyingItem") },
                new() { id = "LevelUpFlyingItem", Template = Templates.Create("LevelUpFlyingItem") },
                new() { id = "LevelUpFlyingNotificationItem", Template = new SceneObject("broken") },
            ],
        });
        // With room for a single flying item, a note that doesn't give back its place would block
        // the next one.
        var notes = new HoleGameNotificationTextView(_anchor) { _flyingItemsLimit = 1 };
        notes.Construct(pool);
        _displayer = new HoleGameNotificationDisplayer(_anchor);
        _displayer.Construct(
            IdleService.Of<IHoleGameLevelTutorialFlowController>(),
            FakeLevel.With(
                State, new HashSet<int>(),
                (question, _) => question switch { "HasItem" => true, "GetSpawnedItem" => _thing, _ => Beyond }, AnswerForHole),
            Catalogue);
        // The views join the world only after they have their pool, level and catalogue.
        Host.World.Add(Screen(_anchor, notes, _displayer));
    }

    [Fact]
    public void EachThingShowsItsOwnNumber_ButNotAllOfAShower()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        for (var i = 0; i < 8; i++)
            SignalBus.Get<HoleGamePlayerXpAddedSignal>().Invoke(new HoleGamePlayerXpAddedPayload("apple", 4, IsBonus: false));
        // Two of the eight signals from the same moment are dropped, so a shower of points doesn't
        // cover the screen.
        Assert.Equal(6, told.Count);
        Assert.All(told, note => Assert.Equal(("4", "ExperienceFlyingItem"), (note.Param, note.VariantId)));
        Assert.True(_screen.Shows("+4"));
        Host.Run(1);
        Assert.False(_screen.Shows("+4"));
    }

    [Fact]
    public void ASecondSizeTakesThePlaceOfTheFirst()
    {
        Grow(3);
        Host.Run(0.25f);
        Grow(4);
        // By now the first note is 0.65 seconds old and the second 0.4. Only the newer one may be
        // seen, and after 0.9 seconds it is gone too.
        Host.Run(0.4f);
        Assert.Equal((false, true), (_screen.Shows("Size 3"), _screen.Shows("Size 4")));
        Host.Run(0.5f);
        Assert.False(_screen.Shows("Size 4"));

        // Sends the display signal directly with a working template, which avoids the broken one
        // that a level-up signal would use.
        static void Grow(int size) => SignalBus.Get<HoleGameDisplayFlyingNotificationSignal>().Invoke(
            new(HoleGameNotificationDisplayer.LevelUpKey, "", size.ToString(CultureInfo.InvariantCulture), 58, Vector3.Zero, "LevelUpFlyingItem"));
    }

    [Fact]
    public void WaitingBelowAThingThatDoesntFitShowsWhichSizeItNeeds()
    {
        // A cover of 0.3 seconds is too short. The thing has size 4, and the lock shows the next
        // size, 5.
        Cover(0.3f);
        Assert.False(_screen.Shows("Size 5"));
        Free(1);
        Cover(1);
        Assert.True(_screen.Shows("Size 5"));
        // The lock outlasts the thing by more than 0.5 seconds, so a brief gap doesn't make it
        // flicker. After 0.8 seconds it is gone.
        Free(0.5f);
        Assert.True(_screen.Shows("Size 5"));
        Free(0.3f);
        Assert.False(_screen.Shows("Size 5"));
    }

    /// <summary>Things that are close together cover the hole only for a moment each. Skittles even uncover it at once.</summary>
    [Theory, InlineData(4, 0.05f), InlineData(3, 0.8f)]
    public void PushingAlongThingsThatDontFitShowsWhichSizeTheyNeed(int things, float between)
    {
        // A single cover lasts 0.15 seconds, less than the 0.3 that show nothing in the test
        // above. The lock therefore has to come from the repetition, even across gaps of 0.8
        // seconds.
        for (var i = 1; i < things; i++)
        {
            Cover(0.15f);
            Free(between);
        }
        Cover(0.15f);
        Assert.True(_screen.Shows("Size 5"));
    }

    /// <summary>If things are close together, the hole touches another one many times a second.</summary>
    [Fact]
    public void TheLockStaysWithOneThingUntilThatHasBeenRead()
    {
        Cover(0.6f);
        Assert.True(_screen.Shows("Size 5"));
        Free(0);
        // The first thing is gone and another needs size 7, but the shown number stays until it
        // could be read.
        Cover(0.3f, size: 6, item: 2);
        Assert.True(_screen.Shows("Size 5"));
        Host.Run(0.8f);
        Assert.True(_screen.Shows("Size 7"));
        // Item 2 is still in place and is the preferred one. Item 3 is smaller and would win
        // without that preference, and the lock would change to size 4.
        Cover(2, size: 3, item: 3);
        Assert.True(_screen.Shows("Size 7"));
    }

    [Fact]
    public void TheLockAndTheThingsRimGoWhenTheHoleLeaves()
    {
        var mesh = _thing.SceneObject.Get<BoardMesh>()!;
        Cover(1);
        Assert.Equal((true, true), (_screen.Shows("Size 5"), mesh.IsBarred));
        // The hole moves away as well, so the lock goes within 0.2 seconds. If the hole stays, as
        // in the test of waiting, the lock remains for longer.
        _hole = new Vector3(0, 0, -3);
        Free(0.2f);
        Assert.Equal((false, false), (_screen.Shows("Size 5"), mesh.IsBarred));
    }

    /// <summary>The goals are at the upper edge.</summary>
    [Fact]
    public void AtTheUpperEndOfTheScreenTheLockLiesBelowItsThing()
    {
        // The camera looks far towards negative Z, which moves the thing at Z 1 to the upper edge,
        // where a lock above it would meet the goals.
        Host.Part<BoardRenderer>().Camera.Target = new Vector3(0, 0, -20);
        Cover(1);
        var words = _displayer.SceneObject.GetInChildren<LayoutGroup>()!.Transform.Position;
        // The lock and the thing belong to different cameras, so both are converted to screen
        // coordinates before they are compared.
        Assert.True(Host.Part<CanvasRenderer>().ScreenCamera.ToScreen(words).Y < Host.Part<BoardRenderer>().Camera.ToScreen(Vector3.UnitZ).Y);
    }

    [Fact]
    public void TheLockNeverCoversABomb()
    {
        Know("bomb").BlockerCapability = new() { Enabled = true, BlockerType = HoleGameBlockerType.Bomb };
        Put("bomb");
        // One second is enough to show the lock for an ordinary thing, so its absence is due to
        // the blocker type.
        Cover(1);
        Assert.False(_screen.Shows("Size 5"));
    }

    [Fact]
    public void TheNeededSizeDisappearsWhenTheHoleIsLargeEnough()
    {
        Cover(1);
        // The level is raised before the signal, so whoever hears the signal already finds the new
        // value. At level 4 a thing of size 4 fits.
        State.PlayerLevel.Value = 4;
        SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(4);
        Host.Run(0.2f);
        Assert.False(_screen.Shows("Size 5"));
    }

    /// <summary>After the hole has grown, the thing above it may still be too large.</summary>
    [Fact]
    public void WhileTheHolesNewSizeIsRead_NoOtherSizeStandsBesideIt()
    {
        Cover(1);
        Assert.True(_screen.Shows("Size 5"));
        // The player's level in the state stays as it was, so the thing still doesn't fit. The
        // lock is held back for over 0.5 seconds and is back after 0.8.
        SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(2);
        Cover(0.1f);
        Assert.False(_screen.Shows("Size 5"));
        Cover(0.4f);
        Assert.False(_screen.Shows("Size 5"));
        Cover(0.3f);
        Assert.True(_screen.Shows("Size 5"));
    }

    [Fact]
    public void AShrunkHoleShowsThatThePlayerMustWait()
    {
        State.PlayerLevel.Value = 4;
        // At level 4 the thing would fit without the active shrinking. Growing is not what the
        // player needs, so a size would mislead.
        State.ActivePowers[HoleGameItemPowerType.SizeDecrease] = new BindableProperty<bool> { Value = true };
        Cover(1);
        Assert.Equal((true, false), (_screen.Shows("Too big for now!"), _screen.Shows("Size 5")));
    }

    [Fact]
    public void NotesThatFailDontTakeTheRoomOfOthers()
    {
        // Each of these notes fails on the broken template. With a limit of one, the coin note can
        // only appear if the failed ones have freed their place.
        for (var i = 0; i < 3; i++)
            SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(i);
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(new HoleGameInLevelRewardConsumedPayload("coin_m", "coin", 3, new()));
        Assert.True(_screen.Shows("+3"));
        Assert.Equal(3, _errors.Count);
    }

    /// <summary>
    /// The questions are the names of the members called, with "get_" before a property, so
    /// renaming a member means changing the text here. FindCover returns the preferred item while
    /// it still covers the hole, then the smallest cover, and null if there is none.
    /// </summary>
    private object? AnswerForHole(string question, object?[] details) => question switch
    {
        "FindCover" => details[0] is int preferred && _covers.TryGetValue(preferred, out var cover)
            ? cover : _covers.Count > 0 ? _covers.Values.MinBy(static cover => cover.Size) : null,
        "get_PlayerPosition" => _hole,
        "get_HoleRadius" => 1.6f,
        "get_InRangeItemIndices" => new HashSet<int>(),
        _ => null,
    };

    /// <summary>
    /// Adds a cover or replaces the one with the same index, and leaves the others in place. Call
    /// Free first if the new thing is to be alone.
    /// </summary>
    private void Cover(float seconds, int size = 4, int item = 1)
    {
        _covers[item] = new HoleCover(item, size, new Bounds(Vector3.UnitZ, Vector3.One));
        Host.Run(seconds);
    }

    /// <summary>
    /// Removes every cover. With 0 seconds, the next cover follows without any time in between.
    /// </summary>
    private void Free(float seconds)
    {
        _covers.Clear();
        Host.Run(seconds);
    }
}
