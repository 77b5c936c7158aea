/*
 * Checks the producer controller, which makes a cannon throw items at a marked place while the
 * level clock runs. Start sets up a level whose cannon has already waited for a given time, and
 * the stage then runs the controller in steps. The tests watch the target indicator, the thrown
 * item's body and the marks on it. The cannon is the first item and has index 0, so what it throws
 * gets index 1.
 */
using System.Numerics;
using Core.ObjectPool;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ProducerTests : IDisposable
{
    private readonly CarryingStage _level = new();
    private readonly Exemptions _exemptions = new();
    private readonly HoleGameProducerController _producers;
    /// <summary>
    /// Start fills this in, so a test has to call it before using the cannon.
    /// </summary>
    private HoleGameItemView _cannon = null!;

    public ProducerTests()
    {
        var pool = new ObjectPoolImpl(_level.Logger, []);
        pool.InitializeAsync();
        _producers = new HoleGameProducerController(_level.Configuration, _level.Settings, _level.Clock, pool, _exemptions);
    }

    public void Dispose()
    {
        // The controller lets go of its level while the stage still exists.
        _producers.DeinitializeLevel();
        _level.Dispose();
    }

    [Fact]
    public void TheCannonThrowsInTimeAndHitsItsTarget()
    {
        Start("apple", elapsed: 3.5f);
        _level.Clock.IsTimerActive.Value = false;
        _level.Run(3, _producers);
        // Three seconds with a stopped timer add nothing to the 3.5 already waited.
        Assert.Equal(3.5f, _producers.ActiveProducers[_cannon.ItemIndex]);
        _level.Clock.IsTimerActive.Value = true;
        _level.Run(1.6f, _producers);
        // At 3.5 + 1.6 = 5.1 seconds the target is shown. Its position is copied now because the
        // indicator needn't outlast the throw.
        var target = Target()!.Transform.Position;
        Assert.InRange(Vector3.Distance(target, _cannon.Transform.Position), 7, 15);
        // The cannon turns its front, which faces -z, towards the target.
        _level.Run(0.5f, _producers);
        // The cannon stands at the origin, so the normalised target is also the direction to it. A
        // product above 0.99 allows an error of about 8 degrees.
        Assert.True(Vector3.Dot(-_cannon.Transform.Forward, Vector3.Normalize(target)) > 0.99f);
        _level.Run(2, _producers);
        var apple = _level.Items.GetSpawnedItem(1)!;
        Assert.Equal((BodyKind.Kinematic, "flight"), (apple.Body.Kind, _level.Items.Marks[1]));
        // The body stays kinematic during the flight. Steps of 0.01 seconds catch it just after it
        // lands, before physics can carry it far from the target.
        while (apple.Body.Kind == BodyKind.Kinematic)
            _level.Run(0.01f, _producers);
        Assert.Equal(target.X, apple.Body.Position.X, 0.6f);
        Assert.Equal(target.Z, apple.Body.Position.Z, 0.6f);
        Assert.Empty(_level.Items.Marks);
    }

    [Fact]
    public void ASwallowedProducerTakesItsTargetBack()
    {
        Start("apple", elapsed: 5);
        _level.Run(1, _producers);
        Assert.NotNull(Target());
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(_cannon.ItemIndex, "cannon");
        Assert.Empty(_producers.ActiveProducers);
        _level.Run(3, _producers);
        Assert.Null(Target());
        // Only the cannon itself is left: no apple was thrown in the three seconds after it was
        // swallowed.
        Assert.Single(_level.State.Items);
    }

    [Theory]
    [InlineData(2.5f, true)]
    [InlineData(3.5f, false)]
    public void AGrenadeCostsTheLevelOnlyNearTheHole(float distance, bool isLost)
    {
        Start("firework", elapsed: 5);
        // The hole keeps the same distance from the grenade until something is consumed, for at
        // most 400 steps or 4 seconds. Until the throw there is no item 1, and the hole stays
        // where it is.
        for (var i = 0; i < 400 && _level.Items.Consumed.Count == 0; i++)
        {
            if (_level.Items.GetSpawnedItem(1) is { } grenade)
                _level.Hole.PlayerPosition = grenade.Transform.Position + new Vector3(distance, 0, 0);
            _level.Run(0.01f, _producers);
        }
        Assert.Equal([1], _level.Items.Consumed);
        // The grenade is consumed in both cases; only the flag depends on the distance. The limit
        // lies between 2.5 and 3.5.
        Assert.Equal((1, isLost), _exemptions.Last);
    }

    private void Start(string thrown, float elapsed)
    {
        _level.Items.Learn("cannon", thrown);
        GameParts.MakeKnown();
        _level.Configuration.GetConfig("cannon")!.MovementCapability = new()
        {
            Enabled = true,
            Rules = new ProducerDynamicItemsRules { TargetIndicatorPrefab = Templates.Create("ProducerTargetIndicator") },
        };
        _cannon = _level.AddItem(Vector3.Zero, id: "cannon");
        _cannon.FreezeRigidbody();
        _level.State.Items[0].ProducedItemIds = [thrown];
        _level.Layout.ProducerElements.Add(new HoleGameLevelLayoutElement { ItemId = "cannon" });
        // The key is the cannon's index. The waited time is handed over before the level starts,
        // so that the controller starts from it and not from zero.
        _producers.RestoreProducerState(new() { [0] = elapsed });
        _producers.StartLevel(_level, _level.Layout, _level.State);
    }

    /// <summary>The place where the next item will land, while it is shown.</summary>
    private SceneObject? Target() => _level.Host.World.Find<ProducerTargetIndicatorView>()?.SceneObject;

    private sealed class Exemptions : IHoleGameBombExemptionProvider
    {
        /// <summary>
        /// It begins as (0, false), so the expected (1, false) can only come from a real call.
        /// </summary>
        public (int, bool) Last { get; private set; }
        public void RegisterGrenadeConsume(int itemIndex, bool isTimerExpiredGrenade) => Last = (itemIndex, isTimerExpiredGrenade);
        public bool IsExplodedByGrenade() => false;
        public string? GetGrenadeExplodeReason() => null;
    }
}
