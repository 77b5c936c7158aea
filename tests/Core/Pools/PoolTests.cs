/*
 * Checks three kinds of pool by what they hand out and take back: one filled by a generator, one
 * that copies a scene object, and one that finds objects by context id and template name. The
 * tests of the last kind register a configuration first, then initialize, and only then ask for
 * objects. The host supplies the world and the frames in which destruction takes effect. Log lines
 * are shared by the whole process, so the expected messages hold only from an emptied list.
 */
using Controllers;
using Core;
using Core.ObjectPool;
using Nelvora.Core.Tests.Foundation;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Tests.Pools;

public sealed class PoolTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly ObjectPoolImpl _pool = new(new FakeLogger(), []);

    public PoolTests() => FakeLogger.Lines.Clear();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void AnObjectThatComesBackTwiceIsKeptOnce()
    {
        var errors = new List<string>();
        void Hear(LogEntry entry) => errors.Add(entry.Text);
        // The event is static, so the handler is taken off again before the asserts, where a
        // failure would otherwise leave it attached.
        Log.Written += Hear;
        var pool = new Pool<object>(new Maker(), 1);
        var first = pool.Get();
        Assert.NotSame(first, pool.Get());
        pool.Return(first);
        // The second return of the same object must be refused with one logged error. If it were
        // stored twice, both of the last two calls to Get would hand out the same object.
        pool.Return(first);
        Log.Written -= Hear;
        Assert.StartsWith("ALREADY AT POOL", Assert.Single(errors));
        Assert.Same(first, pool.Get());
        Assert.NotSame(first, pool.Get());
    }

    [Fact]
    public void CopiesOfATemplateAreMadeWhenAllAreOut()
    {
        var pool = new PoolController(_host.World.Add(new SceneObject("coin")), 2, "coins");
        var parent = _host.World.Add(new SceneObject("flight"));
        var copies = Enumerable.Range(0, 3).Select(_ => pool.CreateObject(parent)).ToList();
        // Three copies from a pool made with 2: the third has to be made on demand, and none stays
        // behind in the container.
        Assert.Equal((3, 0), (parent.ChildCount, pool.Container.ChildCount));
        Assert.All(copies, copy => Assert.True(copy.ActiveInHierarchy));
        Assert.True(pool.DestroyObject(copies[1]));
        // A copy that is already back gives false. The next CreateObject returns that same copy,
        // so DestroyObject only puts it back, while DestroyAll also destroys the copies that are
        // out.
        Assert.False(pool.DestroyObject(copies[1]));
        Assert.Same(copies[1], pool.CreateObject());
        pool.DestroyAll();
        Assert.All(copies, copy => Assert.True(copy.IsDestroyed));
    }

    [Fact]
    public void AWarmPoolKeepsWhatComesBackAndAColdOneDestroysIt()
    {
        var context = _pool.Register(Coins(warm: true));
        _pool.InitializeAsync();
        var first = _pool.Get<Coin>("coins", "gold")!;
        Assert.True(first.SceneObject.ActiveInHierarchy);
        // InitialAmount is 1 and the first coin is still out, so this one has to be newly made.
        var second = _pool.Get<Coin>("coins", "gold")!;
        _pool.Return("coins", first);
        Assert.False(first.SceneObject.Active);
        Assert.Same(first, context.Get("gold"));

        // From here a returned coin is destroyed instead of kept, but Get still delivers. The
        // frame must run before IsDestroyed is checked.
        _pool.Cooldown("coins");
        _pool.Return("coins", first);
        _host.RunFrame(0.1f);
        Assert.True(first.IsDestroyed);
        Assert.NotNull(_pool.Get<Coin>("coins", "gold"));

        _pool.DeinitializeAsync();
        _pool.Return("coins", second);
        _host.RunFrame(0.1f);
        Assert.True(second.IsDestroyed);
        Assert.Empty(FakeLogger.Lines);
        // Holds when no coin is found, and also when the one found has no parent.
        Assert.Null(_host.World.Find<Coin>(includeInactive: true)?.SceneObject.Parent);
    }

    [Fact]
    public void WrongNamesAndKindsAreLoggedAndReturnNothing()
    {
        _pool.Register(Coins(warm: false));
        _pool.InitializeAsync();
        Assert.Null(_pool.Get<Coin>("stars", "gold"));
        // The context exists but holds Coin, so asking for another type gives null and a message
        // of its own.
        Assert.Null(_pool.Get<SceneObject>("coins", "gold"));
        Assert.Null(_pool.Get<Coin>("coins", "silver"));
        _pool.Return<Coin>("coins", null);
        _pool.Warmup("stars");
        // The whole list is compared, so the wording, the order and the absence of further lines
        // all count.
        Assert.Equal(
        [
            "client-pool: Tried to pool gold from context: stars but the context doesn't exist. user experience depends on the feature.",
            "client-pool: Tried to pool gold from context: coins but the context is not of the correct type. user experience depends on the feature.",
            "client-pool: Tried to pool silver but it doesn't exist at all in the pool context. User experience depends on the feature. Context: coins",
            "client-pool: Tried to return a null obj to the pool: coins, no affect on user-experience but needs to be checked.",
            "client-pool: Tried to warmup stars but the context doesn't exist. user experience should not be affected",
        ], FakeLogger.Lines);
    }

    /// <summary>
    /// The scene object's name, gold, is the key the tests pass to Get. The component has to be
    /// added to it before the template is used.
    /// </summary>
    private static ObjectPoolConfiguration<Coin> Coins(bool warm)
    {
        var template = new Coin();
        new SceneObject("gold").Add(template);
        return new()
        {
            Id = "coins",
            PoolIsWarmOnStart = warm,
            ActivateOnGet = true,
            PoolElements = [new() { Template = template, InitialAmount = 1 }],
        };
    }

    private sealed class Coin : Component;

    private sealed class Maker : IGenerator<object>
    {
        public object Generate() => new();
    }
}
