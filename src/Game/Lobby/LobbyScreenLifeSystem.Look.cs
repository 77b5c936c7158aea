/*
 * Lays out the lobby: sky, floating island, chest progress, area name and play button. The
 * constructor leaves the area's labels blank; ShowProgress fills them from the player's progress
 * and sets the bar through the delegate stored there.
 */
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

public sealed partial class LobbyScreenLifeSystem
{
    /// <summary>The levels come in areas of ten.</summary>
    private const int LevelsOfAnArea = 10;

    private static readonly string[] Areas = ["Sunny Garden", "Candy Beach", "Toy Town"];

    private readonly PlayButton playButton;
    private readonly LocalizedText _areaText, _areaNumberText;
    /// <summary>
    /// Captures the constructor's progress bar, so ShowProgress can set it without a field for the
    /// bar itself.
    /// </summary>
    private readonly Action<int, int> _showRatio;

    [Template(ScreenManager.LobbyScreen)]
    public LobbyScreenLifeSystem()
    {
        var bar = ProgressBar(620, 58);
        _showRatio = (won, of) => bar.SetRatio(won, of);

        Screen(
            DaySky(),
            Land(),
            bar.Top(240), Icon("star", 126).Top(202, -322), Icon("chest", 130).Top(200, 332),
            _areaText = Ribbon("", 620, Orange, 102).Top(422),
            _areaNumberText = Label("", Words, 400).Top(552),
            playButton = new PlayButton(isOnLobby: true).Bottom(394))
            .With(this);
    }

    private void ShowProgress()
    {
        // Progress 9 is still area 0, shown as 1, and 10 begins the next. The names repeat after
        // the third: progress 34 gives area 3, so "Sunny Garden" again, but with the number 4.
        var area = PlayerData.Progress / LevelsOfAnArea;
        _areaText.SetLocalization(Areas[area % Areas.Length], Areas[area % Areas.Length]);
        _areaNumberText.SetLocalization("AREA_NUMBER", "Area {0}", area + 1);
        // Without a chest service the bar stays as it is.
        if (ServiceLocator.Get<ILevelChestService>() is { } chest)
            _showRatio(chest.GetCurrentProgressRatio().Current, chest.GetCurrentProgressRatio().Target);
    }

    /// <summary>
    /// The things float on an island that itself floats, so their movements add up. Different
    /// phases keep them out of step.
    /// </summary>
    private static SceneObject Land() => Group(0, 0, Hovering(
        Group(Island.Width, Island.Height,
            Meadow().At(0, 0),
            Thing("donut", 140, -214, 208, 0.1f), Thing("duck", 146, 2, 284, 0.3f), Thing("apple", 118, 198, 240, 0.5f),
            Thing("gift", 112, -290, 14, 0.7f), Thing("ball", 118, 300, 40, 0.9f),
            Hovering(Icon("star", 84).At(-92, 120), 10, 2.4f, 8, 0.2f), Hovering(Icon("coin", 72).At(110, 134), 10, 2.4f, 8, 0.6f)).At(0, 56), 12, 5)).Fill();

    /// <summary>
    /// The shadow stays outside the hovering part, so it rests on the ground while the icon moves
    /// above it.
    /// </summary>
    private static SceneObject Thing(string icon, float size, float x, float y, float phase) =>
        Group(size, size, GroundShadow(size * 0.86f).Bottom(-size * 0.12f), Hovering(Icon(icon, size).At(0, 0), 7, 3, 4, phase)).At(x, y);

    /// <summary>
    /// Returns the same part, so that calls can be nested in a layout.
    /// </summary>
    private static SceneObject Hovering(SceneObject part, float height, float seconds, float swing = 0, float phase = 0)
    {
        part.Add(new Floating(height, seconds, swing, phase));
        return part;
    }
}
