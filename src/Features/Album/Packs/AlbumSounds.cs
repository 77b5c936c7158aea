/*
 * Plays a sound once through SoundManager, either immediately with Play or, with Of, when the
 * returned scenario step runs.
 */
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Silent where there is no sound.</summary>
internal static class AlbumSounds
{
    public static BaseCommand Of(SoundFxType effect) => Call(() => Play(effect));
    public static void Play(SoundFxType effect) => SoundManager.Instance?.PlaySoundFx(effect, 0, isLooping: false);
}
