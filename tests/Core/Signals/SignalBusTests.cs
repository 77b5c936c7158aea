/*
 * Covers how signals deliver: order of handlers, changes to the list during a send, the remembered
 * last payload, keys, and the one shared instance per class on the bus. Most tests create their
 * own signal, so nothing they subscribe outlives them. The last two use the bus, whose instances
 * are shared by the process. Handlers write to a list, which makes the order of calls visible.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using NewBoardEngine.Blockers;

namespace Nelvora.Core.Tests.Signals;

public class SignalBusTests
{
    private readonly List<string> _told = [];

    [Fact]
    public void HandlersComeInOrderThenThoseWhoDoNotKnowThePayload()
    {
        var signal = new Number();
        // The explicit parameter type selects the overload that knows only the sender. Subscribed
        // first, it is still called last, after the typed handlers and the one taking an argument
        // array.
        signal.Subscribe((ISignal sender) => _told.Add($"generic {sender.GetType().Name}"));
        signal.Subscribe((_, args) => _told.Add($"base {args![0]}"));
        signal.Subscribe(First);
        signal.Subscribe(First);
        signal.Subscribe(number => _told.Add($"second {number}"));
        // Subscribed twice and removed once, the handler stays for exactly one call.
        signal.Unsubscribe(First);
        signal.Invoke(7);
        Assert.Equal(["first 7", "second 7", "base 7", "generic Number"], _told);
    }

    [Fact]
    public void AHandlerMayLeaveAndOthersComeWhileASendRuns()
    {
        var signal = new Plain();
        void Once()
        {
            _told.Add("once");
            signal.Unsubscribe(Once);
            // A handler added during a send waits for the next one. Removing Once in the middle
            // must not make the running send skip "always".
            signal.Subscribe(() => _told.Add("later"));
        }
        signal.Subscribe(Once);
        signal.Subscribe(() => _told.Add("always"));
        signal.Invoke();
        signal.Invoke();
        Assert.Equal(["once", "always", "always", "later"], _told);
    }

    [Fact]
    public void TheLastPayloadIsKeptForLatecomersEvenIfAHandlerFails()
    {
        var signal = new Flag();
        Assert.True(signal.GetLast(true));
        // Nothing has been sent yet, so subscribing calls nobody; "early" comes from the send
        // below.
        signal.SubscribeInvokeLast(_ => _told.Add("early"));
        signal.Subscribe(_ => throw new InvalidDataException());
        Assert.Throws<InvalidDataException>(() => signal.Invoke(false));
        // The handler's exception reaches the sender, but the payload was kept all the same.
        // GetLast now gives false instead of the fallback true, and a late subscriber is called at
        // once.
        Assert.False(signal.GetLast(true));
        signal.SubscribeInvokeLast(value => _told.Add($"late {value}"));
        Assert.Equal(["early", "late False"], _told);
    }

    [Fact]
    public void AListenerThatSendsAnotherPayloadDoesNotChangeWhatTheNextOneGets()
    {
        var (signal, other) = (new Number(), new Number());
        other.Subscribe(static (_, _) => throw new InvalidDataException());
        // The inner send carries 2 and ends in an exception. The next listener must still find 1
        // in its arguments, so the payload of one send must not leak into another.
        signal.Subscribe((_, _) => Assert.Throws<InvalidDataException>(() => other.Invoke(2)));
        signal.Subscribe((_, args) => _told.Add($"{args![0]}"));
        signal.Invoke(1);
        Assert.Equal(["1"], _told);
    }

    [Fact]
    public void AKeyedSignalReachesOnlyItsKey()
    {
        var signal = new ForEvent();
        signal.Subscribe("a", number => _told.Add($"a{number}"));
        signal.Subscribe("b", number => _told.Add($"b{number}"));
        signal.Subscribe((_, args) => _told.Add($"any {args![0]} {args[1]}"));
        signal.Invoke("a", 1);
        // Keys are case-sensitive, so "A" reaches neither keyed handler. The handler without a key
        // hears every send and gets the key as the first argument, the payload as the second.
        signal.Invoke("A", 2);
        Assert.Equal(["a1", "any a 1", "any A 2"], _told);
    }

    [Fact]
    public void OneInstanceServesAClassHoweverItIsAskedFor()
    {
        // The generic lookup and the one by type must agree, or senders and listeners would meet
        // on different instances.
        Assert.Same(SignalBus.Get<LevelWonSignal>(), SignalBus.Get(typeof(LevelWonSignal)));
        Assert.Equal("Core.Signal.LevelWonSignal", SignalBus.Get<LevelWonSignal>().Hash);
        Assert.Equal(
            "invalid signal type (String), needs to inherit ISignal",
            Assert.Throws<InvalidCastException>(() => SignalBus.Get(typeof(string))).Message);
    }

    [Fact]
    public void AnAwaiterEndsWithTheFirstSendAlsoOneThatCameBefore()
    {
        var awaiter = new SignalAwaiter<GameRestartSignal>();
        SignalBus.Get<GameRestartSignal>().Invoke();
        // The awaiter listens from its construction on, so a send before the await counts. After
        // Unsubscribe a send no longer completes it.
        Assert.True(awaiter.AwaitSignalAsync().IsCompleted);
        var given = new SignalAwaiter<GameRestartSignal>();
        given.Unsubscribe();
        SignalBus.Get<GameRestartSignal>().Invoke();
        Assert.False(given.AwaitSignalAsync().IsCompleted);
    }

    private void First(int number) => _told.Add($"first {number}");

    private sealed class Plain : Nelvora.Core.Signals.Signal;
    private sealed class Number : Signal<int>;
    private sealed class Flag : Signal<bool>;
    private sealed class ForEvent : IdentitySignal<string, int>;
}
