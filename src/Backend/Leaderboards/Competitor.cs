namespace Nelvora.Backend.Leaderboards;

/// <summary>
/// An invented player, who sleeps, has good and idle days, and is replaced by a newcomer after some months. Everything is computed
/// from a number and the time, so nothing has to be stored, and moving the clock costs nothing. .ci/simulation/rivals.py repeats the
/// numbers below for .ci/purse: change both.
/// </summary>
internal sealed class Competitor
{
    /// <summary>How many there are at any time.</summary>
    public const int Count = 200;

    /// <summary>The number of pictures that players can choose from.</summary>
    public const int Icons = 12;

    private const int ShortestCareer = 20, LongestCareer = 150;
    private const double SlowestPace = 1.5, FastestPace = 26, Wakes = 8, SleepsAfter = 15;

    private static readonly DateTimeOffset FirstDay = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);
    private static readonly string[] Titles = ["Captain", "Lady", "Sir", "Doctor", "Little", "Uncle", "Princess", "Grandma"];
    private static readonly string[] Things =
        ["Biscuit", "Pancake", "Noodle", "Pickle", "Button", "Waffle", "Pepper", "Muffin", "Pudding", "Dumpling"];
    private static readonly string[] FromAfar = ["さくら", "小明同学", "Łukasz", "Zoë", "민준", "Söğüt", "Амина", "Œuf Royal", "Ñandú", "ひなた", "نور", "Žofie"];

    private readonly uint _seed;
    private readonly int _day;
    private readonly double _dayPart;

    /// <param name="place">Which of the competitors, from 0.</param>
    /// <param name="now">After some months, somebody else has this place.</param>
    /// <param name="names">The names to choose from.</param>
    public Competitor(int place, DateTimeOffset now, IReadOnlyList<string> names)
    {
        var career = Between(Mix((uint)place, 1), ShortestCareer, LongestCareer);
        var (days, zone) = ((now - FirstDay).TotalDays, Mix((uint)place, 2) % 24 / 24.0);
        var played = Math.Max(days + zone, 0) + Mix((uint)place, 3) % (uint)career;
        _seed = Mix((uint)place, 4 + (uint)(played / career));
        _day = (int)(played % career);
        _dayPart = Math.Clamp((played % 1 * 24 - Wakes) / SleepsAfter, 0, 1);
        Id = $"rival-{_seed:x8}";
        Name = NameFrom(names);
        IconType = (int)(Mix(_seed, 5) % Icons);
        FrameIndex = (Mix(_seed, 6) % 8) switch { 0 => 2, 1 or 2 => 1, _ => 0 };
        // Whether this competitor seems to live in the reader's own country.
        IsCompatriot = place % 3 == 1;
    }

    public string Id { get; }
    public string Name { get; }
    public int IconType { get; }
    public int FrameIndex { get; }
    public bool IsCompatriot { get; }

    /// <summary>The stars of all the competitor's levels.</summary>
    public int Stars
    {
        get
        {
            var pace = SlowestPace * Math.Pow(FastestPace / SlowestPace, Mix(_seed, 7) % 1000 / 999.0);
            var stars = pace * Mood(_day) * _dayPart;
            for (var day = 0; day < _day; day++)
                stars += pace * Mood(day);
            return (int)stars;
        }
    }

    /// <summary>On one of six days, the competitor doesn't play.</summary>
    private double Mood(int day) => Mix(_seed, 100 + (uint)day) is var luck && luck % 6 == 0 ? 0 : 0.3 + luck / 6 % 140 / 100.0;

    private string NameFrom(IReadOnlyList<string> names)
    {
        var (kind, first, second) = (Mix(_seed, 8) % 8, Mix(_seed, 9), Mix(_seed, 10));
        var name = names.Count > 0 ? names[(int)(first % (uint)names.Count)] : "Luna";
        return kind switch
        {
            0 => $"{Titles[first % Titles.Length]} {Things[second % Things.Length]}",
            1 => FromAfar[first % FromAfar.Length],
            2 => $"{name}{1970 + second % 45}",
            3 => $"{name}{second % 90 + 10}",
            _ => name,
        };
    }

    private static int Between(uint number, int least, int most) => least + (int)(number % (uint)(most - least));

    /// <summary>A number that looks like chance, and is always the same.</summary>
    private static uint Mix(uint seed, uint salt)
    {
        var number = unchecked(seed * 0x9E3779B1 + salt * 0x85EBCA77 + 0xC2B2AE3D);
        number = unchecked((number ^ (number >> 15)) * 0x2C1B3C6D);
        number = unchecked((number ^ (number >> 12)) * 0x297A2D39);
        return number ^ (number >> 15);
    }
}
