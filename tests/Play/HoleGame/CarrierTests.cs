/*
 * Checks that a carrier takes its load along, lets go of what fell off and can be saved and
 * cleared. The cart and the load belong to group 7 on a CarryingStage. Start first hands the level
 * to the controller and then sends the started signal. After that a test moves the cart's body by
 * hand and calls Tick, which passes the movement on to the load.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Core.Signals;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class CarrierTests : IDisposable
{
    private readonly CarryingStage _level = new();
    private readonly HoleGameCarrierController _carriers;
    private readonly HoleGameItemView _cart, _load;

    public CarrierTests()
    {
        _carriers = new HoleGameCarrierController(_level.Configuration, _level.Clock);
        (_cart, _load) = (_level.AddItem(Vector3.Zero, 7, "cart"), _level.AddItem(new Vector3(0, 9, 0), 7));
        _load.FreezeRigidbody();
    }

    public void Dispose()
    {
        _carriers.DeinitializeLevel();
        _level.Dispose();
    }

    /// <summary>
    /// A turn of 30 degrees is passed on, but after one of 120 the load keeps its own rotation. Its
    /// position follows in both cases.
    /// </summary>
    [Theory]
    [InlineData(30, 30)]
    [InlineData(120, 0)]
    public void TheLoadGoesAndTurnsWithTheCarrier(float turn, float expected)
    {
        Start();
        Assert.Equal($"carrier {_cart.ItemIndex}", _level.Items.Marks[_load.ItemIndex]);
        (_cart.Body.Position, _cart.Body.Rotation) = (new Vector3(2, 0, 0), Turned(turn));
        _carriers.Tick();
        Assert.Equal(new Vector3(2, 9, 0), _load.Body.Position);
        // A quaternion and its negative are the same rotation, hence the absolute value.
        Assert.True(MathF.Abs(Quaternion.Dot(Turned(expected), _load.Body.Rotation)) > 0.9999f);
    }

    [Fact]
    public void AnItemThatFellOffIsntCarriedAgain()
    {
        Start();
        var loose = _level.AddItem(new Vector3(0, 5, 0));
        // The cart moves on to 1, 2 and 3. The loose item goes along once, stays at 1 after its
        // exit and isn't picked up by entering again.
        foreach (var (enters, reached) in ((bool, float)[])[(true, 1), (false, 1), (true, 1)])
        {
            _level.Touch(ModularSurfaceType.Carrier, loose.Body.Colliders[0], enters, group: 7);
            _cart.Body.Position += Vector3.UnitX;
            _carriers.Tick();
            _level.Host.Run(0.05f);
            Assert.Equal(reached, loose.Body.Position.X, 0.05f);
        }
    }

    [Fact]
    public void ASleepingCarrierWaitsUntilItWakes()
    {
        // The cart has to be frozen before Start, so that the level begins with a sleeping carrier
        // and there is nothing to save yet.
        _cart.FreezeRigidbody();
        Start();
        Assert.Null(_carriers.GetCarrierRecoveryData());
        _cart.UnfreezeRigidbody();
        _carriers.Tick();
        var saved = _carriers.GetCarrierRecoveryData()!;
        Assert.Equal(new() { [_load.ItemIndex] = 7 }, saved.ItemToCarrierMapping);
        SignalBus.Get<OnClearCarrierGroupSignal>().Invoke(7);
        Assert.Null(_carriers.GetCarrierRecoveryData());
    }

    private static Quaternion Turned(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * MathF.PI / 180);

    private void Start()
    {
        _carriers.StartLevel(_level, _level.Layout, _level.State);
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(_level.State);
    }
}
