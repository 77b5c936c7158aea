using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>For the gallery: a stage that is played with its hint line, again and again.</summary>
internal sealed class StageShow(string file) : Component
{
    private const float LookSeconds = 1, EndSeconds = 3;

    [Sample]
    public static IEnumerable<Sample> AllStages() =>
        Enumerable.Range(1, 10).Select(static number => new Sample($"piggyStage {number}", () => new SceneObject($"piggyStage {number}").With(new StageShow($"stages/piggy{number:00}"))));

    protected override void OnStart() => Play().Forget();

    private async Task Play()
    {
        for (var seed = 1; ; seed++)
        {
            var stage = Read(file);
            var trial = new StageTrial(stage, seed);
            await Wait.Seconds(LookSeconds, Token);
            trial.Draw(stage.HintLine!.Points!);
            await Wait.Until(() => trial.IsOver, Token);
            await Wait.Seconds(EndSeconds, Token);
            trial.DeinitializeStage();
        }
    }

    private static SaveThePiggyStageData Read(string file)
    {
        var path = Path.Combine(GameHost.Current.Part<GameFolders>().Content, file + ".json");
        var stage = Newtonsoft.Json.JsonConvert.DeserializeObject<SaveThePiggyStageData>(File.ReadAllText(path))!;
        stage.Duration = 10;
        return stage;
    }
}
