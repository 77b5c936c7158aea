using Core.ObjectPool;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.HoleGame.Notes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.HoleGame.Rules;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class NoteTests : RulesFixture
{
    private readonly ScreenHost _screen;
    private readonly List<Exception> _errors = [];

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
                new() { id = "LevelUpFlyingNotificationItem", Template = new SceneObject("broken") },
            ],
        });
        var anchor = Group(0, 0);
        var notes = new HoleGameNotificationTextView(anchor) { _flyingItemsLimit = 1 };
        notes.Construct(pool);
        Host.World.Add(Screen(anchor, notes, new HoleGameNotificationDisplayer(anchor)));
    }

    [Fact]
    public void AShowerOfThingsBecomesOneNumber()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        for (var i = 0; i < 8; i++)
            SignalBus.Get<HoleGamePlayerXpAddedSignal>().Invoke(new HoleGamePlayerXpAddedPayload("apple", 4, IsBonus: false));
        Assert.Equal(6, told.Count);
        Assert.All(told, note => Assert.Equal(("4", "ExperienceFlyingItem"), (note.Param, note.VariantId)));
        Host.Run(0.1f);
        Assert.True(_screen.Shows("+24"));
        Host.Run(2);
        Assert.False(_screen.Shows("+24"));
    }

    [Fact]
    public void WhoWaitsBelowAThingThatDoesntFitIsToldWhy()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
        Host.Run(0.3f);
        SignalBus.Get<OnHoleEndCoveredByItemSignal>().Invoke();
        Host.Run(1);
        Assert.Empty(told);
        for (var i = 0; i < 2; i++)
        {
            SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
            Host.Run(1);
        }
        Assert.Equal("Too big for now!", Assert.Single(told).Key);
    }

    /// <summary>Among things that lie close, each covers the hole only for a moment.</summary>
    [Fact]
    public void WhoPushesAlongARowOfThingsThatDontFitIsToldWhy()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        for (var i = 0; i < 4; i++)
        {
            SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
            Host.Run(0.15f);
            SignalBus.Get<OnHoleEndCoveredByItemSignal>().Invoke();
            Host.Run(0.05f);
        }
        Assert.Single(told);
    }

    /// <summary>They free the hole at once.</summary>
    [Fact]
    public void WhoKnocksDownSkittlesIsToldWhyTheyDontFit()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        for (var i = 0; i < 3; i++)
        {
            SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
            Host.Run(0.15f);
            SignalBus.Get<OnHoleEndCoveredByItemSignal>().Invoke();
            Host.Run(0.8f);
        }
        Assert.Single(told);
    }

    [Fact]
    public void TheSignCanStillBeReadWhenTheHoleHasJustLeftTheThing()
    {
        var told = Hear<HoleGameDisplayFlyingNotificationSignal, FlyingNotificationData>();
        SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
        Host.Run(0.6f);
        var note = Templates.Create("TooLargeFlyingItem");
        Host.World.Add(Screen(note));
        note.Get<SizeNoteView>()!.PlayFlyAnimation(Assert.Single(told)).Forget();
        Host.Run(0.5f);
        Assert.Equal(1, Placing.RectOf(note).MotionAlpha);
        SignalBus.Get<OnHoleEndCoveredByItemSignal>().Invoke();
        Host.Run(0.5f);
        Assert.Equal(1, Placing.RectOf(note).MotionAlpha);
        Host.Run(0.6f);
        Assert.Equal(0, Placing.RectOf(note).MotionAlpha);
    }

    [Fact]
    public void NotesThatFailDontTakeTheRoomOfOthers()
    {
        for (var i = 0; i < 3; i++)
            SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(i);
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(new HoleGameInLevelRewardConsumedPayload("coin_m", "coin", 3, new()));
        Host.Run(0.1f);
        Assert.True(_screen.Shows("+3"));
        Assert.Equal(3, _errors.Count);
    }
}
