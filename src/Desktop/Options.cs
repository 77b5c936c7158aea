/*
 * Turns the command line into a checked set of options that the rest of the program only reads.
 * Parse puts the arguments into a queue, and Take removes one option at a time together with its
 * values, which small converters check and translate. Only then does Parse look for options that
 * lack a companion or exclude each other. Whatever is wrong ends in a BadInputException that names
 * the option. Of a repeated option the last value counts, and null in a nullable property means
 * that the option wasn't given.
 */
using System.Globalization;
using Nelvora.Engine;
using Nelvora.Engine.Storage;
using Nelvora.Game.Reports;

namespace Nelvora.Desktop;

/// <summary>The options on the command line.</summary>
internal sealed record Options
{
    public const string Help = """
        ./play                     starts the game
          nelvora://welcome?gift=… comes by this link, which may bring something
          --invite LINK            as a friend whom this link has brought, beside the friend's own game
          --size 450x975           window size; otherwise it fits the screen
          --data DIR               where the player's data lies
          --fresh                  starts as a new player; the saved game is set aside until the next fresh start
          --backend URL            another backend than the one in this process
          --offline                no backend
          --later 7d               plays as if so much time had passed: days, h or m; the backend too
                                   … with a --data of its own: coming back undoes nothing of what has happened by then
          --log                    tells all that happens, also what would leave for outside services
          --gallery [NAME]         lists every screen, popup, widget, level and item, or shows one
          --shot FILE              saves a picture and leaves
          --after SECONDS          … after so long (1)
          --film FOLDER            saves a picture of every tenth of a second, many on a sheet
          --autoplay N             a scripted player, a new one without --data, wins N levels; exit code 0 only if it did
                                   … in its third level it stands still until the time is up, to lose once
          --restless SECONDS       … after so long of tapping anywhere
          --diary                  … telling all the time how the level stands
          --speed X  --seed S      … so much faster; with these choices
          --no-window              … unseen
          --bench NAME             runs a fixed scene and prints what a frame costs
          --exam [12 | 11-20]      two scripted players try these levels, or all, without a window;
                                   exit code 0 only if who knows the way wins them
          --set-clocks             … and each level gets the time that it should have, in content/levels
          --compose DIR [LEVEL]    writes a level anew from its plan in DIR/plans, or all; their clocks stay
        """;

    /// <summary>
    /// The default size doesn't count as a chosen one: FitsScreen looks at the field, so naming
    /// 450x975 fixes the window, while leaving the option out may fit it to the screen.
    /// </summary>
    public (int Width, int Height) Size => _size ?? (450, 975);

    /// <summary>Who names a size gets it, and pictures and measurements are the same on every screen.</summary>
    public bool FitsScreen => _size == null && (PictureFile ?? FilmFolder ?? Bench) == null;
    /// <summary>
    /// Filled by a bare nelvora: link or by --invite, whichever comes last.
    /// </summary>
    public string Link { get; private set; } = "";
    public string? DataFolder { get; private set; }
    public bool Fresh { get; private set; }
    /// <summary>
    /// Also set by --invite, to the friend's backend. A value here makes IsWholeGame false, so the
    /// program starts no backend of its own.
    /// </summary>
    public Uri? Backend { get; private set; }
    public bool Offline { get; private set; }
    public TimeSpan Later { get; private set; }
    public bool IsVerbose { get; private set; }
    public bool ShowGallery { get; private set; }
    public string? GalleryEntry { get; private set; }
    public string? PictureFile { get; private set; }
    public float PictureAfterSeconds { get; private set; } = 1;
    public string? FilmFolder { get; private set; }
    public int? AutoplayLevels { get; private set; }
    public float? RestlessSeconds { get; private set; }
    public bool KeepsDiary { get; private set; }
    public float Speed { get; private set; } = 1;
    public int? Seed { get; private set; }
    public bool NoWindow { get; private set; }
    public string? Bench { get; private set; }
    public bool HoldsExam { get; private set; }

    /// <summary>One level, several with commas, or the first and the last. Empty for all.</summary>
    public string ExamLevels { get; private set; } = "";
    public bool SetsClocks { get; private set; }
    public string? LevelsFolder { get; private set; }
    public int? ComposedLevel { get; private set; }
    public bool ShowHelp { get; private set; }

    /// <summary>True if the game is started as by players, with its own backend.</summary>
    public bool IsWholeGame => !ShowGallery && Bench == null && Backend == null && !Offline;

    /// <summary>True if nobody plays, or only a scripted player. The player's own data isn't used, and nothing is saved.</summary>
    public bool IsShow => (ShowGallery || Bench != null || AutoplayLevels != null) && DataFolder == null;

    /// <summary>Options that only make sense together with another one.</summary>
    private static readonly (string Name, string Other)[] Companions =
        [("--after", "--shot"), ("--restless", "--autoplay"), ("--set-clocks", "--exam")];

    /// <summary>Options that can't be used together: one of them would have no effect.</summary>
    private static readonly (string Name, string Other)[] Opposites =
        [("--backend", "--offline"), ("--invite", "--offline"), ("--invite", "--backend"), ("--bench", "--shot"), ("--bench", "--film"), (
            "--bench", "--autoplay")];

    /// <summary>The folder in which the player has called ./play. That script changes to the game's own folder.</summary>
    private string _from = Environment.CurrentDirectory;
    private (int, int)? _size;

    /// <summary>Throws a <see cref="BadInputException"/> whose message is the one line that the player needs.</summary>
    public static Options Parse(IReadOnlyCollection<string> arguments)
    {
        var options = new Options();
        var rest = new Queue<string>(arguments);
        while (rest.TryDequeue(out var name))
            options.Take(name, rest);
        // Looks at the raw arguments after all were taken, so the order of the options doesn't
        // matter: --after may stand before --shot. A value can't be mistaken for an option here,
        // because Next and Perhaps refuse values that begin with two dashes.
        foreach (var (name, other) in Companions)
        {
            if (arguments.Contains(name) && !arguments.Contains(other))
                throw new BadInputException($"{name} needs {other} beside it (--help tells more)");
        }
        foreach (var (name, other) in Opposites)
        {
            if (arguments.Contains(name) && arguments.Contains(other))
                throw new BadInputException($"{name} and {other} don't go together: choose one");
        }
        // Checked apart from the pairs above, since --no-window clashes with three options and one
        // message explains them all.
        return options.NoWindow && (options.PictureFile ?? options.FilmFolder ?? options.Bench) != null
            ? throw new BadInputException("--no-window: pictures are taken of the window, and frames measured in it")
            : options;
    }

    /// <summary>
    /// Handles one option whose name has already left the queue. Each case must remove just its own
    /// values, because Parse takes whatever comes next as the name of an option.
    /// </summary>
    private void Take(string name, Queue<string> rest)
    {
        // An option that follows directly is not accepted as a value: --data --fresh complains
        // about --data instead of using a folder called --fresh.
        string Next() => rest.TryDequeue(out var value) && !value.StartsWith("--", StringComparison.Ordinal)
            ? value
            : throw new BadInputException($"{name} needs a value (--help tells more)");
        // Only peeks until it is sure, so a following option stays in the queue. With --gallery
        // --offline the entry is null, and --offline is taken next.
        string? Perhaps() => rest.TryPeek(out var value) && !value.StartsWith("--", StringComparison.Ordinal) ? rest.Dequeue() : null;
        switch (name)
        {
            // Only sets a flag. The remaining arguments are still parsed, so a mistake among them
            // is reported instead of the help.
            case "--help" or "-h": ShowHelp = true; break;
            case "--invite": ComeBy(Next()); break;
            case "--size": _size = SizeFrom(Next()); break;
            case "--data": DataFolder = PathFrom(Next()); break;
            // Takes effect at once and only for the paths after it, so it must come before them.
            // It is made absolute because PathFrom needs a full path as its base.
            case "--from": _from = Path.GetFullPath(Next()); break;
            case "--fresh": Fresh = true; break;
            case "--backend": Backend = UrlFrom(Next()); break;
            case "--offline": Offline = true; break;
            case "--later": Later = SpanFrom(Next()); break;
            case "--log": IsVerbose = true; break;
            case "--gallery":
                ShowGallery = true;
                GalleryEntry = Perhaps();
                break;
            case "--shot": PictureFile = PictureFrom(Next()); break;
            case "--after": PictureAfterSeconds = NumberFrom(name, Next()); break;
            case "--film": FilmFolder = PathFrom(Next()); break;
            case "--autoplay": AutoplayLevels = WholeFrom(name, Next(), least: 1); break;
            case "--restless": RestlessSeconds = NumberFrom(name, Next()); break;
            case "--diary": KeepsDiary = true; break;
            case "--speed": Speed = NumberFrom(name, Next()); break;
            case "--seed": Seed = WholeFrom(name, Next()); break;
            case "--no-window": NoWindow = true; break;
            case "--bench": Bench = Next(); break;
            case "--exam":
                HoldsExam = true;
                ExamLevels = Perhaps() ?? "";
                break;
            case "--set-clocks": SetsClocks = true; break;
            // The tuple is evaluated from left to right, so the folder is taken before the
            // optional level. After --compose DIR 12 the level is 12; if another option or nothing
            // follows DIR, it is null, which stands for all levels.
            case "--compose": (LevelsFolder, ComposedLevel) = (PathFrom(Next()), Perhaps() is { } level ? WholeFrom(name, level) : null); break;
            // A link has no option name before it and is recognised by its beginning. As the name
            // of an option it is only seen here if no earlier option has taken it as a value.
            case var link when link.StartsWith("nelvora:", StringComparison.Ordinal): Link = link; break;
            default: throw new BadInputException($"there is no option {name} (--help lists them)");
        }
    }

    /// <summary>Both players use the backend that has created the link, but separate data folders.</summary>
    private void ComeBy(string link)
    {
        // Checked first, so that the lines below only see a link in which a token was found.
        if (InviteLink.TokenIn(link) == null)
            throw new BadInputException($"--invite {link}: copy the whole link, it looks like http://127.0.0.1:5480/invite/…");
        // Resolving "/" against the link keeps its scheme, host and port and drops the path.
        Link = link;
        Backend = new Uri(new Uri(link), "/");
        // The guest's folder is only a fallback. A --data before --invite is kept, and one after
        // it overwrites this, so the player's choice counts in either order.
        DataFolder ??= GameFolders.Usual("NelvoraGuest");
    }

    /// <summary>
    /// A relative path starts at the folder of the call; an absolute one stays as it is.
    /// </summary>
    private string PathFrom(string text) => Path.GetFullPath(text, _from);

    /// <summary>Reports a bad path at once, not only when the picture is due.</summary>
    private string PictureFrom(string text)
    {
        // The folder must already exist, as it isn't created for a picture. The ending may be
        // written in capitals, and a folder whose own name ends in .png is refused.
        var file = PathFrom(text);
        return !Directory.Exists(Path.GetDirectoryName(file))
            ? throw new BadInputException($"--shot {text}: there is no folder {Path.GetDirectoryName(file)}")
            : !file.EndsWith(".png", StringComparison.OrdinalIgnoreCase) || Directory.Exists(file)
                ? throw new BadInputException($"--shot {text}: this must be a file that ends in .png")
                : file;
    }

    private static (int, int) SizeFrom(string text)
    {
        // Needs exactly two parts around a small x, so 450X975 and 450x975x2 are both refused. The
        // limits 100 and 8000 are themselves allowed.
        var parts = text.Split('x');
        return parts.Length == 2 && int.TryParse(parts[0], out var width) && int.TryParse(parts[1], out var height)
            && width is >= 100 and <= 8000 && height is >= 100 and <= 8000
            ? (width, height)
            : throw new BadInputException($"--size {text}: write it like 450x975, each from 100 to 8000");
    }

    /// <summary>
    /// The last character is the unit and everything before it the number: 7d splits into 7 and d
    /// and gives seven days. NumberStyles.None admits digits only, so a sign or a space is refused
    /// and time can't run backwards. The upper limit keeps even days far inside what a TimeSpan can
    /// hold.
    /// </summary>
    private static TimeSpan SpanFrom(string text) =>
        text.Length > 1 && int.TryParse(text[..^1], NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number <= 100_000
            ? text[^1] switch
            {
                'd' => TimeSpan.FromDays(number),
                'h' => TimeSpan.FromHours(number),
                'm' => TimeSpan.FromMinutes(number),
                _ => throw NoSpan(text),
            }
            : throw NoSpan(text);

    /// <summary>
    /// Returns the exception instead of throwing it, so that both places above can use it in a
    /// throw expression.
    /// </summary>
    private static BadInputException NoSpan(string text) => new($"--later {text}: write it like 7d, 5h or 30m");

    private static Uri UrlFrom(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var url) && url.Scheme is "http" or "https"
            ? url
            : throw new BadInputException($"--backend {text}: this is no http address");

    /// <summary>
    /// Reads a point as the decimal sign whatever the system's language. The range also keeps out
    /// zero, infinity and NaN, for which both comparisons are false.
    /// </summary>
    private static float NumberFrom(string name, string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) && number is > 0 and < 1e6f
            ? number
            : throw new BadInputException($"{name} {text}: this must be a number above 0");

    /// <summary>
    /// A number too large for an int fails to parse and gets the same message. With least at 1,
    /// --autoplay 0 is refused, while --seed 0 is allowed.
    /// </summary>
    private static int WholeFrom(string name, string text, int least = 0) =>
        int.TryParse(text, out var number) && number >= least
            ? number
            : throw new BadInputException($"{name} {text}: this must be a whole number from {least} on");
}
