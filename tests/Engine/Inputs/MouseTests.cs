/*
 * Simulates a mouse whose changes reach the touch input on two routes: polled by the window once
 * per frame, and noted in a ClickTrail by a thread that may be late. Play builds a random script
 * of taps that ends in a held press, then replays it frame by frame through TouchInput and the
 * host. It returns null if the finger ends up right, or else a text naming the fault. Times are in
 * milliseconds.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;

namespace Nelvora.Engine.Tests.Inputs;

/// <summary>A mouse on a busy machine: the window reports it once per frame, and a separate thread may be late.</summary>
public class MouseTests
{
    private readonly record struct Change(double Time, bool IsPress, Vector2 Place)
    {
        /// <summary>The time when the thread reports it.</summary>
        public double Told { get; init; }
    }

    /// <summary>After a few taps, a finger stays down and is dragged. Soon it must be the only touch, and at the right place.</summary>
    [Theory]
    [InlineData(20, 5)]
    [InlineData(20, 400)]
    [InlineData(60, 5)]
    [InlineData(60, 400)]
    [InlineData(300, 5)]
    [InlineData(300, 400)]
    public void APressThatIsDownIsFollowed(int frame, int late)
    {
        var wrong = new List<string>();
        // The seed is the only source of chance, so a reported number replays exactly the same
        // run.
        for (var seed = 0; seed < 2000; seed++)
        {
            if (Play(new Random(seed), frame, late) is { } fault)
                wrong.Add($"{seed}: {fault}");
        }
        Assert.True(wrong.Count == 0, $"{wrong.Count}: {string.Join("; ", wrong.Take(12))}");
    }

    private static string? Play(Random random, int frame, int late)
    {
        using var host = new GameHost();
        var (touch, clicks, changes) = (host.Part<TouchInput>(), new ClickTrail(), new Queue<Change>());
        var (time, told) = (0.0, 0.0);
        // Counts down to 0 inclusive, which makes two to four presses. The last one gets no
        // release and becomes the held finger.
        for (var tap = random.Next(1, 4); tap >= 0; tap--)
        {
            var place = new Vector2(random.Next(400), random.Next(900));
            Add(isPress: true, place, 20 + random.NextDouble() * 500);
            if (tap > 0)
                Add(isPress: false, place, 20 + random.NextDouble() * 150);
        }
        var (all, held, now, isDown, mouse) = (changes.ToArray(), changes.Last(), 0.0, false, Vector2.Zero);
        while (now < held.Time + 5000)
        {
            // The window's state dates from the beginning of the frame, but notes are delivered up
            // to its end. The trail can thus run ahead of the window as well as behind it.
            var polled = now;
            now += frame * (0.5 + random.NextDouble());
            foreach (var change in all.Where(change => change.Time <= polled))
                (isDown, mouse) = (change.IsPress, change.Place);
            // The drag moves 0.1 units per millisecond to the right.
            if (polled > held.Time)
                mouse = held.Place + new Vector2((float)(polled - held.Time) / 10, 0);
            while (changes.TryPeek(out var next) && next.Told <= now)
                clicks.Note(changes.Dequeue().IsPress, next.Place);
            touch.Follow(clicks, isDown, mouse, static () => true, static place => place);
            host.RunFrame(frame / 1000f);
            // Nothing is judged until the press has happened, has been told and has had time to
            // settle: 500 ms, or nine frames if that is longer (2700 ms for frames of 300).
            if (now < Math.Max(held.Time, held.Told) + Math.Max(500, frame * 9))
                continue;
            if (touch.Touches is not [{ Phase: TouchPhase.Moved or TouchPhase.Resting } finger])
                return $"no finger at {now - held.Time:0}";
            if (Vector2.Distance(finger.Position, mouse) > 1)
                return $"the finger lags behind at {now - held.Time:0}";
            // A start taken from the mouse instead of the note is off by the drag so far; 150
            // units allow for 1500 ms of it.
            if (Vector2.Distance(finger.Start, held.Place) > 150)
                return "it came down elsewhere";
        }
        return null;

        void Add(bool isPress, Vector2 place, double after)
        {
            time += after;
            // Delays are random, but the maximum keeps the reports in the order of the changes.
            // The replay needs this, since it only looks at the head of the queue.
            told = Math.Max(told, time + random.NextDouble() * late);
            changes.Enqueue(new Change(time, isPress, place) { Told = told });
        }
    }
}
