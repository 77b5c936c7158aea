using System.Globalization;
using System.Numerics;
using Core.ObjectPool;
using Modules.HoleGame.Runtime.Data;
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
using Nelvora.Game.HoleGame.Notes;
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
    private readonly List<Exception> _errors = [];
    private readonly SceneObject _anchor = Group(0, 0).With(new OverHole());
    private readonly HoleGameItemView _thing = new();
    private readonly Dictionary<int, HoleCover> _covers = [];
    private readonly HoleGameNotificationDisplayer _displayer;
    private Vector3 _hole;
    private Bounds _behind;

    public NoteTests()
    {
        GameParts.MakeKnown();
        Host.Failed += _errors.Add;
        _screen = new ScreenHost(Host);
        var pool = new ObjectPoolImpl(Logger, []);
        pool.InitializeAsync().Forget();
        pool.Register(new ObjectPoolConfiguration<SceneObject>
        {
            Id = "HoleGamePool",
            ActivateOnGet = true,
            PoolElements =
            [
                new() { id = "ExperienceFlyingItem", Template = Templates.Create("ExperienceFlyingItem") },
                new() { id = "CoinFlyingItem", Template = Templates.Create("CoinFlyingItem") },
                new() { id = "TimeAddedFlyingItem", Template = Templates.Create("TimeAddedFlyingItem") },
                new() { id = "LevelUpFlyingItem", Template = Templates.Create("LevelUpFlyingItem") },
                new() { id = "LevelUpFlyingNotificationItem", Template = new SceneObject("broken") },
            ],
        });
        var notes = new HoleGameNotificationTextView(_anchor) { _flyingItemsLimit = 1 };
        notes.Construct(pool);
        _displayer = new HoleGameNotificationDisplayer(_anchor);
        _displayer.Construct(
            game: FakeLevel.With(
                State, new HashSet<int>(),
                (question, _) => question switch { "HasItem" => true, "GetSpawnedItem" => _thing, _ => Beyond }, AnswerForHole),
            configuration: Catalogue);
        Host.World.Add(Screen(_anchor, notes, _displayer));
    }

    [Fact]
    public void AShowerOfThingsBecomesOneNumber()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        for (var i = 0; i < 8; i++)
            SignalBus.Get<HoleGamePlayerXpAddedSignal>().Invoke(new HoleGamePlayerXpAddedPayload("apple", 4, IsBonus: false));
        Assert.Equal(6, told.Count);
        Assert.All(told, note => Assert.Equal(("4", "ExperienceFlyingItem"), (note.Param, note.VariantId)));
        Host.Run(0.5f);
        Assert.False(IsGainRead);
        Host.Run(0.5f);
        Assert.True(IsGainRead);
        Assert.True(_screen.Shows("+24"));
        Host.Run(2);
        Assert.False(_screen.Shows("+24"));
    }

    [Fact]
    public void WhileTheHolesNewSizeIsRead_NoOtherNumberStandsBesideIt()
    {
        Gain();
        Host.Run(1);
        Assert.True(IsGainRead);
        SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(2);
        Gain();
        Assert.False(IsGainRead);
        Host.Run(1);
        Assert.False(IsGainRead);
        Host.Run(0.5f);
        Assert.True(IsGainRead);
    }

    [Fact]
    public void GrowingTwiceAtOnceUpdatesASingleNote()
    {
        Grow(3);
        Host.Run(0.25f);
        Grow(4);
        Host.Run(0.15f);
        Assert.Single(_anchor.GetAllInChildren<SizeNoteView>());
        Assert.True(_screen.Shows("Size 4"));
        Host.Run(0.5f);
        Assert.False(_screen.Shows("Size 4"));

        static void Grow(int size) => SignalBus.Get<HoleGameDisplayFlyingNotificationSignal>().Invoke(
            new(HoleGameNotificationDisplayer.LevelUpKey, "", size.ToString(CultureInfo.InvariantCulture), 58, Vector3.Zero, "LevelUpFlyingItem"));
    }

    [Fact]
    public void ContinuousSwallowingShowsItsSumNowAndThen()
    {
        var read = 0;
        for (var i = 0; i < 80; i++)
        {
            Gain();
            read += IsGainRead ? 1 : 0;
        }
        Assert.InRange(read, 5, 20);
    }

    /// <summary>The note must never be behind the goals.</summary>
    [Fact]
    public void TheNoteIsAboveTheThingsBehindTheHole()
    {
        _anchor.Get<OverHole>()!.Hole = FakeLevel.Answering<IHoleGamePlayerView>(AnswerForHole);
        var (low, high, highest) = (HeightBehind(1), HeightBehind(3), HeightBehind(40));
        Assert.True(low < high && high <= highest, $"{low} {high} {highest}");
        Assert.True(highest <= OverHole.HighestBelowGoals(0));

        float HeightBehind(float thing)
        {
            _behind = new Bounds(new Vector3(0, thing / 2, 2.5f), new Vector3(1, thing, 1));
            Gain();
            Host.Run(1);
            Assert.True(IsGainRead);
            var height = _anchor.GetInChildren<GainNoteView>()!.Transform.Position.Y;
            Host.Run(1);
            return height;
        }
    }

    [Fact]
    public void ACoinAmongOtherThingsHasANote()
    {
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(new HoleGameInLevelRewardConsumedPayload("coin_m", "coin", 3, new()));
        ReadAmongOthers("+3");
    }

    [Fact]
    public void TwoHourglassesAmongOtherThingsTellTheirSeconds()
    {
        SignalBus.Get<HoleGameAddTimeSignal>().Invoke(3);
        SignalBus.Get<HoleGameAddTimeSignal>().Invoke(3);
        ReadAmongOthers("+6 s");
    }

    [Fact]
    public void WaitingBelowAThingThatDoesntFitShowsWhichSizeItNeeds_AndTheHolesOwn()
    {
        State.PlayerLevel.Value = 2;
        Cover(0.3f);
        Assert.Equal((false, false), Shown());
        Free(1);
        Cover(1);
        Assert.Equal((true, true), Shown());
        Free(0.5f);
        Assert.Equal((true, true), Shown());
        Free(0.3f);
        Assert.Equal((false, false), Shown());

        (bool Needed, bool Own) Shown() => (_screen.Shows("Size 5"), _screen.Shows("Size 3"));
    }

    /// <summary>Things that are close together cover the hole only for a moment each. Skittles even uncover it at once.</summary>
    [Theory, InlineData(4, 0.05f), InlineData(3, 0.8f)]
    public void PushingAlongThingsThatDontFitShowsWhichSizeTheyNeed(int things, float between)
    {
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
        Cover(0.3f, size: 6, item: 2);
        Assert.True(_screen.Shows("Size 5"));
        Host.Run(0.8f);
        Assert.True(_screen.Shows("Size 7"));
        Cover(2, size: 3, item: 3);
        Assert.True(_screen.Shows("Size 7"));
    }

    [Fact]
    public void TheLockAndTheThingsRimGoWhenTheHoleLeaves()
    {
        var mesh = _thing.SceneObject.Get<BoardMesh>()!;
        Cover(1);
        Assert.Equal((true, true), (_screen.Shows("Size 5"), mesh.IsBarred));
        _hole = new Vector3(0, 0, -3);
        Free(0.2f);
        Assert.Equal((false, false), (_screen.Shows("Size 5"), mesh.IsBarred));
    }

    /// <summary>The goals are at the upper edge.</summary>
    [Fact]
    public void AtTheUpperEndOfTheScreenTheLockLiesBelowItsThing()
    {
        Host.Part<BoardRenderer>().Camera.Target = new Vector3(0, 0, -20);
        Cover(1);
        var words = _displayer.SceneObject.GetInChildren<LayoutGroup>()!.Transform.Position;
        Assert.True(Host.Part<CanvasRenderer>().ScreenCamera.ToScreen(words).Y < Host.Part<BoardRenderer>().Camera.ToScreen(Vector3.UnitZ).Y);
    }

    [Fact]
    public void TheLockNeverCoversABomb()
    {
        Know("bomb").BlockerCapability = new() { Enabled = true, BlockerType = HoleGameBlockerType.Bomb };
        Put("bomb");
        Cover(1);
        Assert.False(_screen.Shows("Size 5"));
    }

    [Fact]
    public void TheNeededSizeDisappearsWhenTheHoleIsLargeEnough()
    {
        Cover(1);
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
        State.ActivePowers[HoleGameItemPowerType.SizeDecrease] = new BindableProperty<bool> { Value = true };
        Cover(1);
        Assert.Equal((true, false), (_screen.Shows("Too big for now!"), _screen.Shows("Size 5")));
    }

    [Fact]
    public void NotesThatFailDontTakeTheRoomOfOthers()
    {
        for (var i = 0; i < 3; i++)
            SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(i);
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(new HoleGameInLevelRewardConsumedPayload("coin_m", "coin", 3, new()));
        Host.Run(1.5f);
        Assert.True(_screen.Shows("+3"));
        Assert.Equal(3, _errors.Count);
    }

    private bool IsGainRead => Placing.RectOf(_anchor.GetInChildren<GainNoteView>()!).MotionAlpha > 0;

    private void ReadAmongOthers(string note)
    {
        for (var i = 0; i < 4; i++)
            Gain();
        Host.Run(0.6f);
        Assert.True(IsGainRead);
        Assert.True(_screen.Shows(note));
    }

    private void Gain()
    {
        SignalBus.Get<HoleGamePlayerXpAddedSignal>().Invoke(new HoleGamePlayerXpAddedPayload("apple", 4, IsBonus: false));
        Host.Run(0.1f);
    }

    private object? AnswerForHole(string question, object?[] details) => question switch
    {
        "FindCover" => details[0] is int preferred && _covers.TryGetValue(preferred, out var cover)
            ? cover : _covers.Count > 0 ? _covers.Values.MinBy(static cover => cover.Size) : null,
        "get_PlayerPosition" => _hole,
        "get_HoleRadius" => 1.6f,
        "get_InRangeBoxes" => new[] { _behind },
        "get_InRangeItemIndices" => new HashSet<int>(),
        _ => null,
    };

    private void Cover(float seconds, int size = 4, int item = 1)
    {
        _covers[item] = new HoleCover(item, size, new Bounds(Vector3.UnitZ, Vector3.One));
        Host.Run(seconds);
    }

    private void Free(float seconds)
    {
        _covers.Clear();
        Host.Run(seconds);
    }
}
