using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Used in the gallery: a stage that is played again and again with its hint line, or with a useless one.</summary>
internal sealed class StageShow(int number, IReadOnlyList<Vector2>? line = null) : Component
{
    private const float LookSeconds = 1, EndSeconds = 3;

    private static readonly Vector2[] UselessLine = [new(-1.5f, 8.5f), new(0, 8.5f)];

    private StageTrial? _trial;

    [Sample]
    public static IEnumerable<Sample> AllStages() => Each("piggyStage", static number => new StageShow(number));

    [Sample]
    public static IEnumerable<Sample> AllMishaps() => Each("piggyMishap", static number => new StageShow(number, UselessLine));

    protected override void OnStart() => Play().Forget();

    /// <summary>Ends the attempt when the page is left, or it would go on reacting to the next one's signals.</summary>
    protected override void OnDestroy() => _trial?.DeinitializeStage();

    private async Task Play()
    {
        for (var seed = 1; ; seed++)
        {
            var stage = Read($"stages/piggy{number:00}.json");
            var trial = _trial = new StageTrial(stage, seed);
            await Wait.Seconds(LookSeconds, Token);
            trial.Draw(line ?? stage.HintLine!.Points!);
            await Wait.Until(() => trial.IsOver, Token);
            await Wait.Seconds(EndSeconds, Token);
            trial.DeinitializeStage();
            _trial = null;
        }
    }

    private static IEnumerable<Sample> Each(string name, Func<int, StageShow> show) =>
        Enumerable.Range(1, 10).Select(number => new Sample($"{name} {number}", () => new SceneObject(name).With(show(number))));

    private static SaveThePiggyStageData Read(string file)
    {
        var path = Path.Combine(GameHost.Current.Part<GameFolders>().Content, file);
        var stage = Newtonsoft.Json.JsonConvert.DeserializeObject<SaveThePiggyStageData>(File.ReadAllText(path))!;
        stage.Duration = 10;
        return stage;
    }
}
