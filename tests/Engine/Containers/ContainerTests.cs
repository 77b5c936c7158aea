
/*
 * Exercises the container through small private classes: which binding answers a request, how long
 * an object lives, what is disposed and what the errors say. Tests bind first and then resolve or
 * create, and some bind again afterwards to see that later requests notice it. The nested types at
 * the end supply the shapes of dependency this takes, such as a chain, a circle, a list, an open
 * generic and injected methods in a base and a derived class.
 */
namespace Nelvora.Engine.Tests.Containers;

public class ContainerTests
{
    /// <summary>
    /// xUnit creates the class anew for each test, so no binding reaches another test.
    /// </summary>
    private readonly Container _container = new();

    [Fact]
    public void OneObjectServesAllContractsOfASingle()
    {
        _container.Bind<Clock>().AsInterfaces().AsSelf().Single();
        // Two bindings of one class, one of them under an id, still share one object: a single
        // belongs to the class and not to its binding.
        _container.Bind<Clock>().As<IDated>().Single().WithId("other");
        Assert.Same(_container.Resolve<Clock>(), _container.Resolve<IClock>());
        Assert.Same(_container.Resolve<Clock>(), _container.Resolve<IDated>("other"));
        // Clock does implement IDisposable, but AsInterfaces leaves that contract out, so nothing
        // is found.
        Assert.Null(_container.TryResolve<IDisposable>());
    }

    [Fact]
    public void ListsKeepTheBindingOrderAndEqualRecords()
    {
        _container.BindInstance(new Step("b")).As<IStep>();
        _container.BindInstance(new Step("a")).As<IStep>();
        // This record equals the first by value yet is another object. A list that dropped equal
        // entries would have 2 steps instead of 3.
        _container.BindInstance(new Step("b")).As<IStep>();
        var wants = _container.Create<WantsLists>();
        Assert.Equal(["b", "a", "b"], wants.Steps.Select(step => ((Step)step).Name));
        Assert.Equal(3, wants.Same.Count);

        // Lists are not fixed by the first request: a binding added after one was handed out is in
        // the next.
        _container.BindInstance(new Step("late")).As<IStep>();
        Assert.Equal(4, _container.ResolveAll<IStep>().Length);
    }

    [Fact]
    public void ErrorsTellTheWayThere()
    {
        _container.Bind<Deep1>().Single();
        _container.Bind<Deep2>().Single();
        var error = Assert.Throws<ContainerException>(() => _container.Resolve<Deep1>());
        Assert.Equal("Nothing is bound to IClock, which Deep2 needs. While creating Deep1 > Deep2.", error.Message);
        // The failed attempt must leave nothing behind that blocks a second one. With the clock
        // bound, the same Deep1 binding resolves.
        _container.Bind<Clock>().As<IClock>();
        Assert.NotNull(_container.Resolve<Deep1>());
    }

    [Fact]
    public void ACircleIsAnErrorUnlessOneSideIsLazy()
    {
        _container.Bind<CircleA>().Single();
        _container.Bind<CircleB>().Single();
        _container.Bind<LazyCircle>().Single();
        Assert.Contains("needs itself", Assert.Throws<ContainerException>(() => _container.Resolve<CircleA>()).Message);
        // Value is read only after the constructor has returned, when the single already exists,
        // so the circle closes without an endless creation.
        var circle = _container.Resolve<LazyCircle>();
        Assert.Same(circle, circle.Self.Value);
    }

    [Fact]
    public void AmbiguousBindingsAreRefused()
    {
        _container.Bind<Step>().As<IStep>().Single().WithArguments("a");
        _container.Bind<Step>().As<IClockStep>().Single().WithArguments("b");
        // This creates the shared Step with "a". The IClockStep binding names the same class but
        // wants "b", and one object cannot have both, so the next request throws.
        _container.Resolve<IStep>();
        Assert.Contains("different arguments", Assert.Throws<ContainerException>(() => _container.Resolve<IClockStep>()).Message);
        // IStep now has two bindings. A list would take both, but a request for one object has no
        // rule to choose by.
        _container.Bind<Step>().As<IStep>().WithArguments("c");
        Assert.Contains("2 bindings fit", Assert.Throws<ContainerException>(() => _container.Resolve<IStep>()).Message);
        Assert.Throws<ContainerException>(() => _container.Create<Step>([null!]));
    }

    [Fact]
    public void ConsumersIdsGenericsAndArgumentsFindTheirOwn()
    {
        var special = new Clock();
        _container.Bind<Clock>().As<IClock>().Single();
        // OnlyFor makes this binding win when Deep2 is the one asking. A direct Resolve has no
        // consumer and gets the general single.
        _container.BindInstance(special).As<IClock>().OnlyFor<Deep2>();
        _container.BindInstance(new Step("named")).WithId("x");
        _container.Bind(typeof(Machine<>)).Single();

        Assert.Same(special, _container.Create<Deep2>().Clock);
        Assert.NotSame(special, _container.Resolve<IClock>());
        // The two arguments fill text and number. The container adds the Step with id "x", and
        // IClockStep, to which nothing is bound here, falls back to its default of null.
        var made = _container.Create<Mixed>("text", 5);
        Assert.Equal(("named", "text", 5, null), (made.Named.Name, made.Text, made.Number, made.Missing));
        Assert.Same(_container.Resolve<Machine<int>>(), made.Machine);
        // Injected methods of the base class run before those of the derived class, so a derived
        // one can build on what its base has received.
        Assert.Equal(["base", "derived"], made.Order);
    }

    [Fact]
    public void OnlyWhatWasCreatedIsDisposedOnceInBindingOrder()
    {
        var log = new List<string>();
        _container.BindInstance(log);
        var foreign = new Noisy(log, "foreign");
        _container.BindInstance(foreign).As<IStep>();
        _container.Bind<NoisyB>().AsInterfaces().AsSelf().Single().Eager();
        _container.Bind<NoisyA>().AsInterfaces().AsSelf().Single().Eager();
        _container.Bind<NoisyC>().Single();
        _container.Bind(typeof(NoisyOf<>)).Single();
        _container.CreateEager();
        _container.Resolve<NoisyOf<int>>();
        _container.Dispose();
        // NoisyB is bound before NoisyA and goes first. The foreign object was handed in and
        // NoisyC was never requested, so neither is logged. Several contracts for one object still
        // give one entry, and "NoisyOf`1" is how reflection names a generic type with one
        // parameter.
        Assert.Equal(["NoisyB", "NoisyA", "NoisyOf`1"], log);
        Assert.Throws<ObjectDisposedException>(() => _container.Resolve<NoisyA>());
    }

    [Fact]
    public void ThreadsThatRaceGetOneObject()
    {
        _container.Bind<Clock>().As<IClock>().Single();
        var found = new System.Collections.Concurrent.ConcurrentBag<IClock>();
        Parallel.For(0, 64, _ => found.Add(_container.Resolve<IClock>()));
        // Clock doesn't override Equals, so Distinct compares references: one entry means that all
        // 64 requests got the same object.
        Assert.Single(found.Distinct());
    }

    [Fact]
    public void TickablesBoundLateRunAndAPauseStopsAll()
    {
        var ticks = new List<string>();
        var errors = 0;
        // The manager is made before any ticker is bound, so it has to find them by itself at a
        // later Tick.
        var manager = new TickManager(_container, _ => errors++);
        _container.BindInstance(new Ticker(() => ticks.Add("a"))).As<ITickable>();
        _container.BindInstance(new Ticker(() => throw new InvalidOperationException())).As<ITickable>();
        manager.Tick();
        _container.BindInstance(new Ticker(() => ticks.Add("b"))).As<ITickable>();
        manager.Tick();
        manager.IsPaused = true;
        manager.Tick();
        // The first tick adds "a", the second "a" and "b", the paused one nothing. The throwing
        // ticker is called in the first two, which makes 2 errors, and doesn't keep "b" behind it
        // from running.
        Assert.Equal(["a", "a", "b"], ticks);
        Assert.Equal(2, errors);
    }

    private interface IClock;
    private interface IDated;
    private interface IStep;
    private interface IClockStep;
    private sealed class Clock : IClock, IDated, IDisposable { public void Dispose() { } }
    /// <summary>
    /// A record for its equality by value, which the list test relies on, and with two contracts so
    /// that two bindings can compete for one class.
    /// </summary>
    private sealed record Step(string Name) : IStep, IClockStep;
    private sealed class WantsLists(IStep[] steps, IReadOnlyList<IStep> same)
    {
        public IStep[] Steps => steps;
        public IReadOnlyList<IStep> Same => same;
    }
    private sealed class Deep1(Deep2 next) { public Deep2 Next => next; }
    private sealed class Deep2(IClock clock) { public IClock Clock => clock; }
    private sealed class CircleA(CircleB b) { public CircleB B => b; }
    private sealed class CircleB(CircleA a) { public CircleA A => a; }
    private sealed class LazyCircle(Lazy<LazyCircle> self) { public Lazy<LazyCircle> Self => self; }
    private sealed class Machine<T>;
    private abstract class Base
    {
        public List<string> Order { get; } = [];
        [Inject] public void Take(Machine<int> machine) => Order.Add(machine is null ? "" : "base");
    }
    private sealed class Mixed([Inject(Id = "x")] Step named, string text, int number, IClockStep? missing = null) : Base
    {
        public Step Named => named;
        public string Text => text;
        public int Number => number;
        public IClockStep? Missing => missing;
        public Machine<int>? Machine { get; private set; }
        [Inject] public void TakeToo(Machine<int> machine) { Machine = machine; Order.Add("derived"); }
    }
    private class Noisy(List<string> log, string? name = null) : IStep, IDisposable
    {
        public void Dispose() => log.Add(name ?? GetType().Name);
    }
    private sealed class NoisyA(List<string> log) : Noisy(log);
    private sealed class NoisyB(List<string> log) : Noisy(log);
    private sealed class NoisyC(List<string> log) : Noisy(log);
    private sealed class NoisyOf<T>(List<string> log) : Noisy(log);
    private sealed class Ticker(Action tick) : ITickable { public void Tick() => tick(); }
}
