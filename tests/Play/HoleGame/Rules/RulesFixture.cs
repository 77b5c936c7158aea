/*
 * Gives the rule tests a level made of plain data: a catalogue, a layout, a state and a host for
 * frames. A test makes items known with Know, lays them out with Put, starts a service and then
 * swallows items by index, while Hear collects the signals that come back. Started services and
 * recorders are remembered and undone in Dispose, because the signal bus is static and would carry
 * them into the next test.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.HoleGame.Rules;

/// <summary>A level without a board. Its items are swallowed by their index.</summary>
public abstract class RulesFixture : IDisposable
{
    protected readonly GameHost Host = new();
    protected readonly FakeLogger Logger = new();
    protected readonly HoleGameConfiguration Catalogue;
    protected readonly HoleGameLevelLayout Layout = new();
    protected readonly HoleGameLevelState State = new() { LevelDuration = 100 };
    private readonly List<IHoleGameService> _started = [];
    private readonly List<Action> _silence = [];

    protected RulesFixture()
    {
        // Another test may have left services of a whole game here.
        ServiceLocator.Clear();
        // The catalogue starts without items; tests add theirs through Know.
        Catalogue = new HoleGameConfiguration(new HoleGameConfigurationData { ScaleUpMultiplier = [1, 1.5f, 2, 3] }, Logger);
    }

    public void Dispose()
    {
        // Services end while the recorders still listen and the host still exists. A service that
        // was started twice is also ended twice.
        _started.ForEach(static service => service.DeinitializeLevel());
        _silence.ForEach(static end => end());
        Host.Dispose();
    }

    /// <summary>
    /// Returns the registered config itself, so that a test can go on changing it.
    /// </summary>
    protected HoleGameItemConfig Know(string id, XpGrantClass xp = XpGrantClass.Xp2)
    {
        var config = new HoleGameItemConfig
        {
            Id = id,
            Thumbnail = new Sprite(id, default, default(TexturePart)),
            XpGrantCapability = new() { Enabled = true, XpGrantClass = xp },
        };
        Catalogue.TryAddRemoteItem(new HoleGameRemoteItemData(
            config,
            new HoleGameItemCachedConfig { LoadedMesh = id, LoadedMaterials = [new BoardMaterial("plain")], Colliders = [], Rigidbody = new() }));
        return config;
    }

    /// <summary>
    /// Indices run on over several calls: two apples and three stones get 0 to 1 and 2 to 4. The
    /// layout ids start again at 0 with each call.
    /// </summary>
    protected void Put(string id, int count = 1)
    {
        for (var i = 0; i < count; i++)
            State.AddItem(new HoleGameLevelItemState(id, default, default, 1, false, -1, -1, 0, false) { LayoutId = $"{id}{i}" });
    }

    protected T Start<T>(T service, IHoleGameController? controller = null) where T : IHoleGameService
    {
        // The layout and the state are handed over here, so they should be filled before. Without
        // a controller the service gets null, which suits rules that don't touch the level.
        service.StartLevel(controller!, Layout, State);
        _started.Add(service);
        return service;
    }

    protected void Swallow(params IEnumerable<int> indices)
    {
        foreach (var index in indices)
        {
            // The item is marked before the signal, so listeners find it consumed already. A
            // repeated index sends the signal again.
            State.Items[index].Consumed = true;
            SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(index, State.Items[index].Id);
        }
    }

    /// <summary>Records everything that is sent from now on.</summary>
    protected List<T> Hear<TSignal, T>() where TSignal : Signal<T>, new()
    {
        var heard = new List<T>();
        SignalBus.Get<TSignal>().Subscribe((Action<T>)heard.Add);
        // A second delegate for the same list and method equals the first, which is how
        // Unsubscribe finds it.
        _silence.Add(() => SignalBus.Get<TSignal>().Unsubscribe((Action<T>)heard.Add));
        return heard;
    }

    protected List<(T1, T2)> Hear<TSignal, T1, T2>() where TSignal : Signal<T1, T2>, new()
    {
        var heard = new List<(T1, T2)>();
        void Note(T1 first, T2 second) => heard.Add((first, second));
        SignalBus.Get<TSignal>().Subscribe(Note);
        _silence.Add(() => SignalBus.Get<TSignal>().Unsubscribe(Note));
        return heard;
    }

    /// <summary>
    /// Records the signals sent for the given key, with the key itself left out of the list.
    /// </summary>
    protected List<T> Hear<TSignal, TKey, T>(TKey key) where TSignal : IdentitySignal<TKey, T>, new() where TKey : notnull
    {
        var heard = new List<T>();
        SignalBus.Get<TSignal>().Subscribe(key, heard.Add);
        _silence.Add(() => SignalBus.Get<TSignal>().Unsubscribe(key, heard.Add));
        return heard;
    }
}
