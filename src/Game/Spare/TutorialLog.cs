using System.Runtime.CompilerServices;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>A line for the log that names the file it comes from.</summary>
public static class TutorialLog
{
    public static void Log(string? message, [CallerFilePath] string callerFilePath = "")
    {
        if (!string.IsNullOrEmpty(message))
            global::Nelvora.Engine.Hosting.Log.Info($"[TutorialLog/{Path.GetFileName(callerFilePath)}] {message}");
    }
}

/// <summary>Puts parts of a tutorial in front of what darkens the game.</summary>
public static class TutorialSortOrderCalculator
{
    public static int GetSortOrder(Canvas backgroundTutorialCanvas, int sortOrderAddition) => backgroundTutorialCanvas.Order + sortOrderAddition;
}
