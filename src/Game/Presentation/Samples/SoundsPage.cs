/*
 * Builds a test screen with a key for each value of SoundFxType, so a new effect gets its key
 * without a change here. Sample puts the keys and the page's own SoundManager on one canvas,
 * OnStart initializes that manager, and each key then calls Play.
 */
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.Presentation.Samples;

/// <summary>A key for each effect, to hear them side by side.</summary>
internal sealed class SoundsPage : Component
{
    private readonly SoundManager _sounds = new();

    [Sample("sounds")]
    public static SceneObject Sample()
    {
        var canvas = new SceneObject("Sounds", new RectTransform());
        canvas.Add(new Canvas { Layer = SortingLayers.ScreenSpaceUI });
        canvas.Add(new Image { Tint = Color.Hex("5B3BE0") });
        var page = new SoundsPage();
        canvas.Add(SamplePieces.Keys([.. Enum.GetValues<SoundFxType>().Select(type => (type.ToString(), (Action)(() => page.Play(type))))]));
        return canvas.Add(page._sounds.SceneObject).With(page);
    }

    protected override void OnStart()
    {
        _ = GameHost.Current.Part<Pointer>();
        _sounds.Initialize();
    }

    /// <summary>
    /// Goes to the page's own manager rather than through SoundManager.Instance.
    /// </summary>
    private void Play(SoundFxType type) => _sounds.PlaySoundFx(type, delay: 0, isLooping: false);
}
