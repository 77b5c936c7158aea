/*
 * Runs a seeded random monkey test against the running game, on the game's own clock. Until the
 * end time, each pass first checks whether the screen offers anything to touch, then acts once and
 * pauses for a random moment. Afterwards it stops checking and only tries to reach the lobby, for
 * a limited time.
 */
using Nelvora.Engine.Inputs;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Raylib_cs;

namespace Nelvora.Game.Autoplay;

/// <summary>
/// Taps, taps twice and presses the back key as an impatient child would, and tells when nothing has reacted for a while. In the end it goes
/// home to the lobby.
/// </summary>
public sealed class RestlessHand(GameHost host, float seconds, int seed, Action<string> report)
{
    private const float LongestPause = 0.8f, StandsStill = 2, CurtainTakes = 5, ToGoHome = 60;

    private readonly Finger _finger = new(host);
    private readonly Random _random = new(seed);
    private readonly Queue<string> _last = new();
    /// <summary>
    /// Counts from construction, not from the call of Play.
    /// </summary>
    private readonly double _end = host.Clock.Now + seconds;
    private double _reacted = host.Clock.Now;

    private static bool IsLeaving => UIContainer.Instance?.screenManager?.IsScreenActive(EscapeCommandManager.Question) == true;
    private static bool IsHome =>
        UIContainer.Instance is { PagesOfOpenLobby: { } pages, HasPopupOverLobby: false } && pages.IsInScreen(MenuManager.MainScreenIndex);

    public async Task Play()
    {
        while (host.Clock.Now < _end)
        {
            LookForReaction();
            Act();
            await Wait.Seconds(_random.NextSingle() * LongestPause);
        }
        while (!IsHome && host.Clock.Now < _end + ToGoHome)
        {
            // The back key is the fallback when neither button can be tapped, and the only act
            // while the leaving question is open.
            if (IsLeaving || !(TryTap("Home") || TryTap("Quit")))
                GoBack();
            await Wait.Seconds(1);
        }
    }

    private void LookForReaction()
    {
        var now = host.Clock.Now;
        // Having something to touch counts as a reaction. While nothing has, _reacted stays as it
        // is, so the report repeats on each pass with a growing time.
        if (LevelHand.SeesTheBoard() || _finger.PlacesToTap().Any())
            _reacted = now;
        else if (_finger.Reaches() is var front && now - _reacted > (front.Contains(nameof(Curtain)) ? CurtainTakes : StandsStill))
            report($"nothing has reacted for {now - _reacted:0.0} s behind \"{front}\", after {string.Join(", ", _last)}");
    }

    private void Act()
    {
        var choice = _random.Next(10);
        if (choice == 0 || IsLeaving)
        {
            GoBack();
            return;
        }
        var (places, screen) = (_finger.PlacesToTap().ToArray(), host.Part<CanvasRenderer>().ScreenSize);
        // Of the ten choices, 0 goes back, 1 to 7 pick a tappable place if there is one, and 8 and
        // 9 hit any point.
        var place = places.Length > 0 && choice < 8
            ? places[_random.Next(places.Length)]
            : screen * new Vector2(_random.NextSingle(), _random.NextSingle());
        // Choices 1, 4 and 7 tap twice with no wait between.
        for (var taps = choice % 3 == 1 ? 2 : 1; taps > 0; taps--)
            _finger.TapAt(place);
        Note($"{place.X:0} {screen.Y - place.Y:0}");
    }

    private bool TryTap(string words) => _finger.TryTap(LocalizationUtil.GetTranslation(words));

    private void GoBack()
    {
        host.Part<KeyInput>().Press(KeyboardKey.Escape);
        Note("back");
    }

    private void Note(string act)
    {
        // Keeps the last six acts for the report.
        _last.Enqueue(act);
        if (_last.Count > 6)
            _last.Dequeue();
    }
}
