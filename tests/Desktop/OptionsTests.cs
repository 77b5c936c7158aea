/*
 * Gives command lines to Options.Parse and checks its two outcomes: a BadInputException with a
 * helpful message, or options whose paths and optional values are resolved. Parse is called
 * directly, so neither a host nor a window is needed.
 */
using Nelvora.Engine;

namespace Nelvora.Desktop.Tests;

public class OptionsTests
{
    /// <summary>
    /// The cases cover unknown options, badly written or missing values, and options that exclude
    /// or need one another.
    /// </summary>
    [Theory]
    [InlineData("--sized 3", "there is no option --sized")]
    [InlineData("--size 450*975", "write it like 450x975")]
    [InlineData("--data --fresh", "--data needs a value")]
    [InlineData("--backend file:///etc", "this is no http address")]
    [InlineData("--invite http://127.0.0.1:5480/", "copy the whole link")]
    [InlineData("--later 3w", "write it like 7d")]
    [InlineData("--speed nan", "must be a number above 0")]
    [InlineData("--no-window --shot a.png", "pictures are taken of the window")]
    [InlineData("--no-window --bench board", "frames measured")]
    [InlineData("--shot missing/a.png", "there is no folder")]
    [InlineData("--shot a.webp", "ends in .png")]
    [InlineData("--bench board --shot a.png", "don't go together")]
    [InlineData("--offline --backend http://127.0.0.1:5480/", "don't go together")]
    [InlineData("--invite http://127.0.0.1:5480/invite/abc --backend http://127.0.0.1:5480/", "don't go together")]
    [InlineData("--restless 20", "--restless needs --autoplay")]
    [InlineData("--autoplay 0", "from 1 on")]
    public void ABadOptionIsExplainedInOneLine(string line, string expected)
    {
        // The line is cut at each blank, so a value in these cases can't contain one.
        var error = Assert.Throws<BadInputException>(() => Options.Parse(line.Split(' ')));
        // A part of the message is compared, which leaves the words around it free to change.
        Assert.Contains(expected, error.Message);
        Assert.DoesNotContain('\n', error.Message);
    }

    [Fact]
    public void PathsAreRelativeToThePlayersFolder()
    {
        // GetFullPath adds the drive on Windows, so the second path is absolute there too.
        var (folder, other) = (Path.GetTempPath(), Path.GetFullPath("/somewhere/else"));
        // The relative paths are joined to the folder after --from. The one after --film is
        // absolute and has to stay as it is.
        var options = Options.Parse(["--from", folder, "--data", "mine", "--shot", "a.png", "--film", other]);
        Assert.Equal(
            (Path.Combine(folder, "mine"), Path.Combine(folder, "a.png"), other),
            (options.DataFolder, options.PictureFile, options.FilmFolder));
    }

    [Fact]
    public void TheGalleryTakesANameOnlyIfOneFollows()
    {
        // Here --shot follows at once and must be read as the next option, not as the entry's
        // name, which stays null.
        Assert.Null(Options.Parse(["--gallery", "--shot", "a.png"]).GalleryEntry);
        Assert.Equal("popup", Options.Parse(["--gallery", "popup", "--shot", "a.png"]).GalleryEntry);
    }
}
