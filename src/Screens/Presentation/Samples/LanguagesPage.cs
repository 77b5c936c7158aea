/*
 * Builds a sample screen that runs two endless loops side by side. One changes the language every
 * two seconds and builds the popup again; the other switches between lobby and game music every
 * eight. The keys at the screen's edge call the same Show as the language loop. AfterFrame reads
 * the three music channels and shows their loudness as bars, so a fade can be seen as well as
 * heard.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Samples;

/// <summary>Shows one popup in every language, while one piece of music fades into the next.</summary>
internal sealed class LanguagesPage : Component, IAfterFrame
{
    private const float MusicSeconds = 8;

    private readonly SoundManager _sounds = new();
    private readonly MusicManager _music = new();
    private readonly SceneObject _room = Group(0, 0).Fill();
    /// <summary>
    /// Filled by Channel while the constructor builds the screen, and read in each AfterFrame.
    /// </summary>
    private readonly List<(MusicPlayerUnit Channel, CommonProgressBar Bar)> _bars = [];

    /// <summary>
    /// A code that is listed twice gets only one key.
    /// </summary>
    private LanguagesPage() =>
        Screen(
            DaySky(),
            _room,
            SamplePieces.Keys(LocalizationUtil.GetSupportedLanguageCodeList().Distinct().Select(code => (code, (Action)(() => Show(code))))),
            Row(40, Channel("Lobby", _music.lobbyMusicPlayer), Channel("Level", _music.gameMusicPlayerUnit), Channel("Air", _music.atmosphereMusic))
                .Top(60))
        .With(this);

    /// <summary>
    /// Both managers' objects are added to the page's own, so they are part of the same tree as the
    /// screen.
    /// </summary>
    [Sample("languages")]
    public static SceneObject Sample()
    {
        var page = new LanguagesPage();
        return page.SceneObject.Add(page._sounds.SceneObject).Add(page._music.SceneObject);
    }

    protected override void OnStart()
    {
        // The music gets its services before lobby music is initialised, and both loops start last
        // because they play and show things at once.
        _music.Construct(new Loud(), new GameMusicService(new GameMusicProvider(static name => SoundScores.Music[name])));
        _sounds.Initialize();
        _music.InitializeLobbyMusic();
        ChangeMusic().Forget();
        ChangeLanguages().Forget();
    }

    /// <summary>
    /// Answers yes to both questions, so the sample plays whatever the player has chosen in the
    /// settings.
    /// </summary>
    private sealed class Loud : ISoundChoice
    {
        public bool IsMusicOn => true;
        public bool IsSoundOn => true;
    }

    private static SceneObject SendPopup() =>
        Popup("Send a card", height: 1120, Click,
            Row(40, Icon("cards", 200), Icon("gift", 120), Icon("cat", 200)).Top(130),
            Filled(Label("cards_confirmationpoup_explanation_text", LargeInk, 880, lines: 2), "Mimi").Top(370),
            Filled(Label("booster_locked_button", Ink, 880), 12).Top(540),
            Filled(Label("remaining_days_hours", Ink, 880), 2, 5).Top(620),
            Label("NO_INTERNET_RACE_PROGRESS_WARNING", SmallInk, 880, lines: 2).Top(710),
            Button("Send", Click).Bottom(64));

    /// <summary>
    /// The label's own key serves as the default text too, so a missing translation shows up as its
    /// key. The call repeats the key only because the parameters can't be set without it.
    /// </summary>
    private static LocalizedText Filled(LocalizedText label, params object[] parameters)
    {
        label.SetLocalization(label.LocalizedKey, label.LocalizedKey, parameters);
        return label;
    }

    /// <summary>
    /// Silent while there is no SoundManager instance.
    /// </summary>
    private static void Click() => SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);

    /// <summary>
    /// The language has to change before the popup is built, since its labels take their texts
    /// then. The former popup is destroyed first, so the room doesn't fill up.
    /// </summary>
    private void Show(string code)
    {
        LocalizationUtil.ChangeLanguageCode(code);
        if (_room.ChildCount > 0)
            _room.Child(0).Destroy();
        _room.Add(SendPopup().At(0, 180));
    }

    /// <summary>
    /// A language chosen by key stays until the loop's next turn, two seconds at most, and the loop
    /// then goes on from its own place in the list.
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
        // Has no end of its own; Token is handed to each wait so that it can be cancelled there.
        // Levels count from 1, so the first round plays an ordinary level and the second a daily
        // one.
        for (var level = 1; ; level++)
        {
            _music.StopGameMusic();
            _music.PauseAtmosphereMusic();
            _music.PlayLobbyMusic();
            await Wait.Seconds(MusicSeconds, Token);
            _music.PauseLobbyMusic();
            _music.StartGameMusic(level, isDaily: level % 2 == 0);
            _music.ContinueAtmosphereMusic();
            await Wait.Seconds(MusicSeconds, Token);
        }
    }

    private SceneObject Channel(string name, MusicPlayerUnit channel)
    {
        var bar = ProgressBar(300, 50);
        _bars.Add((channel, bar));
        return Column(10, Label(name, Words, 300), bar);
    }

    public void AfterFrame()
    {
        // Shows the volume as a share of the channel's own full volume: 0.3 of 0.6 fills half. A
        // channel that isn't playing shows 0, whatever its volume.
        foreach (var (channel, bar) in _bars)
            bar.SetRatio(channel.musicPlayer.IsPlaying ? channel.musicPlayer.Volume / channel.musicVolume : 0);
    }
}
