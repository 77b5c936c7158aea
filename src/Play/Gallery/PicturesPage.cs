/*
 * Lays out the .svg files of the content's sprites folder as icons over their names, five to a
 * row, so that a new file turns up here without a change to the code.
 */
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Every picture that ships, with its name.</summary>
internal static class PicturesPage
{
    [Sample("pictures")]
    public static SceneObject Create()
    {
        var grid = Group(0, 0).Fill(30);
        grid.Add(new LayoutGroup
        {
            Flow = Flow.Grid,
            CellSize = new Vector2(202, 200),
            Columns = 5,
            ChildAlign = new Vector2(0.5f, 1),
            Padding = new Margins(0, 60, 0, 0),
        });
        foreach (var name in Names())
            grid.Add(Group(202, 200, Icon(name, 130).Top(10), Label(name, SmallWords, 196).Top(145)));
        return Screen(SamplePieces.Backdrop("5A9BFF"), grid);
    }

    /// <summary>
    /// Reads the folder anew on each call. Ordinal order goes by character code, so "Zebra" comes
    /// before "apple" whatever the culture of the machine.
    /// </summary>
    public static IEnumerable<string> Names() =>
        Directory.EnumerateFiles(Path.Combine(GameHost.Current.Part<GameFolders>().Content, "sprites"), "*.svg")
            .Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal);
}
