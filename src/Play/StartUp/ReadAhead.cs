using Core.GameLoop;
using Core.NewInitializationFlow;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Storage;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.StartUp;

/// <summary>
/// Loads on other threads what the start will soon need. A caller that asks too early waits for the result, and nothing is loaded twice.
/// </summary>
public static class ReadAhead
{
    public static void Begin(GameHost host)
    {
        // Creating these parts opens the sound card, and prepares drawing for when there is a window.
        _ = (host.Part<AudioPlayer>(), host.Part<BoardRenderer>());
        var content = host.Part<ContentResources>();
        Action[] all =
        [
            LocalizationManager.Prepare,
            () => content.Load<GameConfig>("configuration/game"),
            () => content.Load<List<ItemDefinition>>("configuration/items"),
            SoundScores.Effects.Prepare,
            SoundScores.Music.Prepare,
            static () => _ = LocalConfigAsset.Sections,
        ];
        foreach (var read in all)
            Task.Run(read).Forget();
    }
}
