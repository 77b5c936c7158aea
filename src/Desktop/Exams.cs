using System.Diagnostics;
using System.Globalization;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Autoplay;
using Nelvora.Game.HoleGame.Composing;

namespace Nelvora.Desktop;

/// <summary>Lets scripted players try levels, and sets the clocks by it.</summary>
internal static class Exams
{
    /// <summary>Each exam is a separate process, since a process can run only one game.</summary>
    private const int AtOnce = 4;

    /// <summary>The folder with the levels' times. The program itself only has a copy.</summary>
    private static readonly string Levels = Path.Combine("content", "levels");
    private static readonly string Shipped = Path.Combine(AppContext.BaseDirectory, Levels);

    /// <returns>Returns the exit code: 0 only if the player who knows the way has won every level in time.</returns>
    public static int Hold(Options options)
    {
        var levels = Read(options.ExamLevels);
        // Says at once if there is no such level.
        levels.ForEach(static level => LevelList.Find(Shipped, level));
        return options.ExamLevels.Contains(',') || levels.Count == 1 ? Hold(levels, options) : Share(levels, options);
    }

    /// <summary>"12", "11-20", "3,7,12", or nothing for all.</summary>
    private static List<int> Read(string text)
    {
        if (text.Length == 0)
            return [.. Enumerable.Range(1, LevelList.CountIn(Shipped))];
        var numbers = text.Split('-', ',')
            .Select(static part => int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0)
            .ToList();
        return numbers.Contains(0) || (text.Contains('-') && (numbers.Count != 2 || numbers[0] > numbers[1]))
            ? throw new BadInputException($"--exam {text}: write it like 12, 11-20 or 3,7,12")
            : text.Contains('-') ? [.. Enumerable.Range(numbers[0], numbers[1] - numbers[0] + 1)] : numbers;
    }

    private static int Hold(List<int> levels, Options options)
    {
        // A broken level would otherwise report the same error in every frame.
        var told = new HashSet<string?>();
        var isReady = false;
        Log.Written += entry =>
        {
            // There is no backend here, and services that miss it while they start say nothing about the levels.
            if ((isReady || entry.Kind == LogKind.Exception) && told.Add(entry.Text))
                GameProgram.Print(entry);
        };
        using var exam = new LevelExam(options.Seed ?? 1);
        isReady = true;
        var areAllWon = true;
        foreach (var level in levels)
        {
            var verdict = exam.Judge(level, options.SetsClocks);
            areAllWon &= verdict.IsWonInTime;
            if (options.SetsClocks && verdict.KnowsTheWay.IsWon)
                LevelList.SetClock(Levels, level, verdict.Fair);
            Console.WriteLine(verdict);
        }
        return areAllWon ? 0 : 1;
    }

    /// <summary>The levels go to each in turn, so that their lines come in order.</summary>
    private static int Share(List<int> levels, Options options)
    {
        var count = Math.Min(AtOnce, levels.Count);
        var others = Enumerable.Range(0, count).Select(first => Start(levels.Where((_, i) => i % count == first), options)).ToList();
        for (var i = 0; i < levels.Count; i++)
            Console.WriteLine(others[i % count].StandardOutput.ReadLine() ?? $"{levels[i],2}  NOT TRIED");
        others.ForEach(static other => other.WaitForExit());
        return others.Max(static other => other.ExitCode);
    }

    private static Process Start(IEnumerable<int> levels, Options options)
    {
        List<string> arguments = ["--exam", string.Join(',', levels), "--seed", $"{options.Seed ?? 1}"];
        if (options.SetsClocks)
            arguments.Add("--set-clocks");
        // The game can also be a program of its own, without dotnet.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            arguments.Insert(0, typeof(Exams).Assembly.Location);
        return Process.Start(new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;
    }
}
