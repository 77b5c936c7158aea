/*
 * Shows a sample popup in each supported language while lobby and level music take turns. Sample
 * puts the page and both sound managers under one canvas; OnStart then registers the music
 * service, prepares the managers and starts two loops that run side by side. ChangeLanguages and
 * the keys both go through Show, which replaces the popup in _room. AfterFrame turns the channels'
 * volumes into bar widths, so that a fade can be watched.
 */
using System.Numerics;
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.Presentation.Samples;

/// <summary>One popup in every language of the game, while one piece of music fades into the next.</summary>
internal sealed class LanguagesPage : Component, IAfterFrame
{
    /// <summary>
    /// Each half of the music loop lasts 8 seconds, so lobby and level together take 16. BarWidth
    /// is the length of a bar at full volume.
    /// </summary>
    private const float MusicSeconds = 8, BarWidth = 300;

    private static readonly TextStyle Ink = new(52, Color.Hex("4A3580")), Title = new(86, Color.White) { Outline = Color.Hex("331C82"), OutlineWidth = 7, ShadowY = 6 };

    private readonly SoundManager _sounds = new();
    private readonly MusicManager _music = new();
    private readonly SceneObject _room;
    private readonly List<(MusicPlayerUnit Channel, RectTransform Bar)> _bars = [];

    private LanguagesPage()
    {
        var page = SamplePieces.Layer();
        page.Add(new Image { Tint = Color.Hex("5A9BFF") });
        page.Add(_room = SamplePieces.Layer());
        // Distinct leaves one key for each code, even if the list names a code twice.
        page.Add(SamplePieces.Keys([.. LocalizationUtil.GetSupportedLanguageCodeList().Distinct().Select(code => (code, (Action)(() => Show(code))))]));
        AddBar(page, "Lobby", _music.lobbyMusicPlayer, -360);
        AddBar(page, "Level", _music.gameMusicPlayerUnit, 0);
        AddBar(page, "Air", _music.atmosphereMusic, 360);
        page.With(this);
    }

    [Sample("languages")]
    public static SceneObject Sample()
    {
        var canvas = new SceneObject("Languages", new RectTransform());
        canvas.Add(new Canvas { Layer = SortingLayers.ScreenSpaceUI });
        var page = new LanguagesPage();
        return canvas.Add(page.SceneObject).Add(page._sounds.SceneObject).Add(page._music.SceneObject);
    }

    protected override void OnStart()
    {
        _ = GameHost.Current.Part<Pointer>();
        // Must come before InitializeLobbyMusic: MusicManager looks the service up at first use
        // and throws if there is none.
        ServiceLocator.Add<IGameMusicService>(new GameMusicService(new GameMusicProvider(name => SoundScores.Music[name])));
        _sounds.Initialize();
        _music.InitializeLobbyMusic();
        // Neither loop is awaited or ends by itself; the Token handed to their waits is what can
        // stop them.
        ChangeMusic().Forget();
        ChangeLanguages().Forget();
    }

    private static SceneObject Popup()
    {
        var popup = SamplePieces.Box(1010, 900, "FFF0D3");
        popup.Add(Text("Send a card", Title, 900).Top(50));
        popup.Add(Text("cards_confirmationpoup_explanation_text", Ink, 880, "Mimi").Top(230));
        popup.Add(Text("booster_locked_button", Ink, 880, 12).Top(330));
        popup.Add(Text("remaining_days_hours", Ink, 880, 2, 5).Top(430));
        popup.Add(Text("NO_INTERNET_RACE_PROGRESS_WARNING", Ink, 880).Top(530));
        var button = SamplePieces.Key("", static () => SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false), 560);
        button.Add(Text("Send", Title.At(60), 520));
        popup.Add(button.Bottom(60));
        return popup;
    }

    private static SceneObject Text(string key, TextStyle style, float width, params object[] parameters)
    {
        // The box is 1.6 times as high as the font size: the Ink style of 52 gets 83.2.
        var place = new SceneObject(key, new RectTransform { SizeDelta = new Vector2(width, style.Size * 1.6f) });
        place.Add(new Text { Style = style, AutoSize = true });
        place.Add(new TMPLocalization()).SetLocalization(key, key, parameters);
        return place;
    }

    private void Show(string code)
    {
        // The language changes before Popup runs, so that the new texts are set up under the new
        // code.
        LocalizationUtil.ChangeLanguageCode(code);
        // Only Show fills _room, so child 0 is the former popup; at the first call there is none.
        if (_room.ChildCount > 0)
            _room.Child(0).Destroy();
        _room.Add(Popup().At(0, 300));
    }

    /// <summary>
    /// Goes on while the keys are used, so a language picked by hand stays only until the next
    /// step, at most about 2 seconds.
    /// </summary>
    private async Task ChangeLanguages()
    {
        while (true)
        {
            foreach (var code in LocalizationUtil.GetSupportedLanguageCodeList().Distinct())
            {
                Show(code);
                await Wait.Seconds(2, Token);
            }
        }
    }

    private async Task ChangeMusic()
    {
        for (var level = 1; ; level++)
        {
            _music.StopGameMusic();
            _music.PauseAtmosphereMusic();
            _music.PlayLobbyMusic();
            await Wait.Seconds(MusicSeconds, Token);
            _music.PauseLobbyMusic();
            // Odd levels ask for level music and even ones for the daily puzzle's, so both kinds
            // are heard: level 1 is a plain level, level 2 a daily one.
            _music.StartGameMusic(level, isDaily: level % 2 == 0);
            _music.ContinueAtmosphereMusic();
            await Wait.Seconds(MusicSeconds, Token);
        }
    }

    private void AddBar(SceneObject page, string name, MusicPlayerUnit channel, float x)
    {
        page.Add(SamplePieces.Label(name, BarWidth).Top(60, x));
        var bar = SamplePieces.Box(BarWidth, 40, "FFE062");
        page.Add(bar.Top(170, x));
        // Remembers the pair for AfterFrame, which resizes the bar in every frame.
        _bars.Add((channel, (RectTransform)bar.Transform));
    }

    public void AfterFrame()
    {
        foreach (var (channel, bar) in _bars)
        {
            // Measured against the channel's own musicVolume, so that a full bar means the same
            // for all three: a Volume of 0.3 with a musicVolume of 0.6 gives 0.5, a bar 150 wide.
            // A channel that isn't playing counts as 0.
            var share = channel.musicPlayer.IsPlaying ? channel.musicPlayer.Volume / channel.musicVolume : 0;
            // A silent channel keeps a bar 1 wide instead of one with no width.
            bar.SizeDelta = new Vector2(MathF.Max(BarWidth * share, 1), 40);
        }
    }
}
