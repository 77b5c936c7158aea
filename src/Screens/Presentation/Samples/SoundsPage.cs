/*
 * Builds a screen with one button for each SoundFxType value. A button plays its effect through
 * the page's own SoundManager, which OnStart initializes.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Samples;

/// <summary>A key for each effect, to hear them side by side.</summary>
internal sealed class SoundsPage : Component
{
    private readonly SoundManager _sounds = new();

    [Sample("sounds")]
    public static SceneObject Sample()
    {
        // Created before the screen, because the button handlers and the sound manager's scene
        // object both belong to this one instance.
        var page = new SoundsPage();
        return Screen(
            NightSky(),
            SamplePieces.Wrapping(
                18, [.. Enum.GetValues<SoundFxType>().Select(type => Button($"{type}", () => page.Play(type), Blue, 338, 110).Whole)])
                .Bottom(60),
            page._sounds.SceneObject).With(page);
    }

    protected override void OnStart() => _sounds.Initialize();

    private void Play(SoundFxType type) => _sounds.PlaySoundFx(type, delay: 0, isLooping: false);
}
