using Nelvora.Engine.Hosting;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Moves the bar while nobody can tell how long the start takes: from place to place, with small rests, never back.</summary>
public sealed class LoadingBarAnimation(SceneLoaderProgressBarController bar)
{
    private const float Step = 0.01f;

    /// <summary>A place that the bar passes.</summary>
    /// <param name="Time">As a part of the whole.</param>
    /// <param name="Pause">How long it rests there, in seconds.</param>
    internal readonly record struct Milestone(float Time, float Progress, float Pause);

    private readonly List<Milestone> _milestones = [];

    /// <summary>The start is over: the bar is full with the next frame.</summary>
    public bool ShouldStopFakeLoader { get; set; }

    public async Task RunFakeLoaderAnimation()
    {
        var totalDuration = Between(10, 20);
        _milestones.AddRange(Draw());
        var (elapsedTime, currentMilestoneIndex, pause) = (0f, 0, 0f);
        while ((pause > 0 || elapsedTime < totalDuration) && !ShouldStopFakeLoader)
        {
            var delta = GameHost.Current.Clock.Delta;
            if (pause > 0)
            {
                pause -= delta;
                currentMilestoneIndex += pause <= 0 ? 1 : 0;
            }
            else
            {
                elapsedTime += delta;
                (currentMilestoneIndex, pause) = Advance(Math.Clamp(elapsedTime / totalDuration, 0, 1), currentMilestoneIndex);
            }
            await Wait.NextFrame();
        }
        bar.SetProgress(1);
    }

    /// <summary>Sorted by time, each a little later and no lower than the one before.</summary>
    internal static List<Milestone> Draw()
    {
        var count = Random.Shared.Next(10, 18);
        List<Milestone> drawn =
        [
            default,
            .. Enumerable.Range(0, count).Select(static _ => new Milestone(Between(0.1f, 0.9f), Between(0.1f, 0.95f), Between(0.2f, 1.5f))).OrderBy(static place => place.Time),
            new(1, 1, Between(0.1f, 0.3f)),
        ];
        for (var i = 1; i < drawn.Count - 1; i++)
        {
            var (before, place) = (drawn[i - 1], drawn[i]);
            drawn[i] = place with
            {
                Time = place.Time < before.Time + Step ? before.Time + Step : place.Time,
                Progress = before.Progress > place.Progress ? MathF.Min(before.Progress + Between(Step, 0.1f), 1) : place.Progress,
            };
        }
        return drawn;
    }

    /// <summary>Where the bar is then, and how long it rests there.</summary>
    private (int Current, float Pause) Advance(float time, int currentMilestoneIndex)
    {
        if (currentMilestoneIndex >= _milestones.Count - 1)
        {
            bar.SetProgress(1);
            return (currentMilestoneIndex, 0);
        }
        var (from, to) = (_milestones[currentMilestoneIndex], _milestones[currentMilestoneIndex + 1]);
        if (time < to.Time)
        {
            var part = Math.Clamp(EaseInOutCubic((time - from.Time) / (to.Time - from.Time)), 0, 1);
            bar.SetProgress(float.Lerp(from.Progress, to.Progress, part));
            return (currentMilestoneIndex, 0);
        }
        bar.SetProgress(to.Progress);
        return to.Pause > 0 ? (currentMilestoneIndex, to.Pause) : (currentMilestoneIndex + 1, 0);
    }

    internal static float EaseInOutCubic(float t) => t < 0.5f ? 4 * t * t * t : 1 - MathF.Pow(2 - 2 * t, 3) / 2;

    private static float Between(float least, float most) => float.Lerp(least, most, Random.Shared.NextSingle());
}
