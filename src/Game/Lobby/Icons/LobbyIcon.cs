using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>The usual icon: a picture on a tile, a red mark, and below it the time that is left or how far the player is. Features derive from it and name the picture.</summary>
public class LobbyIcon : IconView
{
    [Template("LobbyIcon")]
    public LobbyIcon() : this("gift") { }

    public LobbyIcon(string picture, Look? look = null)
    {
        var (time, count) = (TileNote(""), TileNote(""));
        SceneObject timePlate, countPlate, mark;
        var notes = Column(4, countPlate = NotePlate(count).Off(), timePlate = NotePlate(time).Off());
        var tile = Card(look ?? Sky, 160, 160, Icon(picture, 112).At(0, 8), notes.Top(136), mark = Badge("!").Whole.Corner(System.Numerics.Vector2.One, -16, -16).Off());
        // Its own object belongs to the place that holds it: that decides whether the icon is seen.
        Pressable(Group(160, 160, tile), picture, OnClick).SceneObject.With(this);
        SceneObject.Add(new IconTimerView(timePlate.Add(new TimerView(time, TimeFormatterKind.LegacyDurationFormatter)), timePlate));
        var progress = countPlate.Add(new GenericTextProgressBar());
        progress.progressTweener.text = count;
        SceneObject.Add(new GenericProgressView(progress, countPlate));
        SceneObject.Add(new GenericBadgeIndicatorView(mark));
        (_showScenario, _hideScenario) = ([Pop(tile)], [Fade(tile, 0)]);
    }
}
