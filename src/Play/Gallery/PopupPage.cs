/*
 * Builds a race popup above the lobby page: a header with three places, a list of sixty racers and
 * a row of buttons. Racer makes up the data from an index alone, so the same index gives the same
 * racer each time. The list creates RacerRow objects through the factory that it is given, and a
 * row takes on a racer in SetData.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>
/// Face and Prize are names of pictures, which RacerRow looks up with Picture.
/// </summary>
internal sealed record Racer(int Rank, string Name, string Face, int Points, string Prize, bool IsPlayer = false);

/// <summary>A popup with a podium and a list, over the lobby.</summary>
internal static class PopupPage
{
    /// <summary>
    /// Names and Faces must both keep at least ten entries, because Racer picks from them by index
    /// % 10. "You" sits at index 3, the index that Racer marks as the player.
    /// </summary>
    private static readonly string[] Names = ["小明同学", "Captain Biscuit", "أمير الحلوى", "You", "さくら", "Łukasz", "Œuf Royal", "Иван", "Ömer", "하늘"];
    private static readonly string[] Faces = ["panda", "bear", "frog", "bunny", "cat", "panda", "bear", "fox", "owl", "koala"];

    [Sample("popup")]
    public static SceneObject Create()
    {
        var time = Timer(290);
        time.BindTimer(new BindableProperty<TimeSpan> { Value = new TimeSpan(2, 14, 5, 0) });
        var list = List(922, 970, 133, () => new RacerRow());
        list.SetItems([.. Enumerable.Range(0, 60).Select(Racer)]);
        return Group(0, 0, LobbyPage.Create(), Screen(
            Shade(),
            Popup("Sky Race", 1828, Nothing,
                Header(
                    592, time.Top(62), Place("bunny", 2, "Zoë", "1,190").At(-320, -92),
                    Place("cat", 1, "Mimi", "1,284").At(0, -72), Place("frog", 3, "أمير", "1,045").At(320, -92)),
                list.Top(612),
                IconButton("gift", Nothing).Bottom(50, -380),
                Button("Continue", Nothing).Bottom(42),
                IconButton("trophy", Nothing, Orange).Bottom(50, 380))
            .At(0, -30))).Fill();
    }

    /// <summary>
    /// Ranks start at 4 because the header shows the first three. Points fall by 13 a row: index 0
    /// has 982, index 75 has 7, and index 76 would have -6 and is held at 0. Names repeat after ten
    /// rows, but only index 3 is the player, so the "You" at index 13 is an ordinary row.
    /// </summary>
    internal static Racer Racer(int index) => new(
        index + 4, Names[index % 10], Faces[index % 10], Math.Max(982 - index * 13, 0),
        index < 2 ? "gift" : index < 5 ? "coin" : "star", index == 3);

    /// <summary>
    /// The first place gets larger sizes, and its offsets grow with them. Its face starts at 180
    /// and is 190 large, so it ends at 370, and the crown at 356 overlaps it a little.
    /// </summary>
    private static SceneObject Place(string face, int rank, string name, string points)
    {
        var isFirst = rank == 1;
        var size = isFirst ? 190 : 150;
        var place = Group(300, isFirst ? 400 : 360,
            Glass(300, isFirst ? 152 : 134).Bottom(0),
            Avatar(face, size, isFirst ? Gold : Sky).Bottom(isFirst ? 180 : 164),
            Tag($"{rank}", 70, isFirst ? Pink : Dark, 58).Bottom(isFirst ? 152 : 134),
            Label(name, Number, 270).Bottom(isFirst ? 82 : 72),
            Row(6, Icon("star", 42), Hugging(Label(points, Words.On(Orange), 0), 200)).Bottom(isFirst ? 32 : 20));
        if (isFirst)
            place.Add(Icon("crown", 88).Bottom(356));
        return place;
    }

    private static void Nothing() { }
}

internal sealed class RacerRow : Component, IRow<Racer>
{
    /// <summary>
    /// Both cards fill the same place, and SetData turns on just one of them.
    /// </summary>
    private readonly SceneObject _own, _other;
    private readonly LocalizedText _rank, _name, _points;
    private readonly Image _face, _prize;

    /// <summary>
    /// The fields are assigned while the tree is being built, in the order in which the parts are
    /// added: each card comes before the picture that belongs on it.
    /// </summary>
    public RacerRow() =>
        Group(922, 124,
            _own = Card(Gold, 922, 124).Off(), _other = Card(Cream, 922, 124),
            _rank = Label("", Ink, 80).Left(16),
            Card(Sky, 100, 100).Left(106), _face = Icon("cat", 82).Left(115),
            _name = Label("", Ink, 360, align: -1).Left(226),
            _points = Label("", Ink, 130, align: 1).Right(196),
            Icon("star", 60).Right(126),
            Card(Sky, 92, 92).Right(20), _prize = Icon("gift", 66).Right(33))
        .With(this);

    /// <summary>
    /// Writes every part that depends on the racer, since a row may have shown another one before.
    /// A new field of Racer that a row shows has to be set here too.
    /// </summary>
    public void SetData(Racer racer)
    {
        _own.Active = racer.IsPlayer;
        _other.Active = !racer.IsPlayer;
        _rank.SetNonLocalizedText($"{racer.Rank}");
        _name.SetNonLocalizedText(racer.Name);
        _points.SetNonLocalizedText($"{racer.Points}");
        _face.Sprite = Picture(racer.Face);
        _prize.Sprite = Picture(racer.Prize);
    }
}
