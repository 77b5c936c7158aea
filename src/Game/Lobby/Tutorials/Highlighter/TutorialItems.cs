using Data.DataBaseNS;
using Data.GameItems;

namespace Tutorial.UIHighlighter.Scripts.Data;

/// <summary>The position of a rectangle, in the format of the content.</summary>
public sealed record AnchoredData
{
    public Vector2 anchoredPosition, anchoredPivot = new(0.5f), anchoredMax = new(0.5f), anchoredMin = new(0.5f), size;

    public void ApplyTo(RectTransform rect)
    {
        rect.Hold = null;
        rect.Pivot = anchoredPivot;
        rect.AnchoredPosition = anchoredPosition;
        rect.AnchorMax = anchoredMax;
        rect.AnchorMin = anchoredMin;
        rect.SizeDelta = size;
    }
}

/// <summary>One thing to point at, with a hint.</summary>
public sealed class TutorialStepData : GameItem
{
    private const string TableName = "Tutorial/TutorialStepData";

    /// <summary>The number of seconds before the step appears.</summary>
    public float delay;

    /// <summary>A note for the author of the step.</summary>
    public string explanation = "";
    public AnchoredData holeAnchoredData = new(), handAnchoredData = new(), textAnchoredData = new();
    public string hintText = "";

    /// <summary>Names of pictures. Without one the last step's stays.</summary>
    public string? sprite, cursorSprite;

    public static TutorialStepData? GetTutorialStepData(int id) => GameItemManager.GetGameItem<TutorialStepData>(TableName, id);

    public static AnchoredData RectTransformToAnchoredData(RectTransform rect) => new()
    {
        anchoredPivot = rect.Pivot,
        anchoredPosition = rect.AnchoredPosition,
        anchoredMax = rect.AnchorMax,
        anchoredMin = rect.AnchorMin,
        size = rect.SizeDelta,
    };
}

/// <summary>A tutorial of several steps: 1 explains a room, 2 the boosters.</summary>
public sealed class TutorialData : GameItem
{
    private const string TableName = "Tutorial/TutorialData", Completed = "isTutorialCompleted_";

    public string explanation = "";
    public int[] steps = [];

    public IEnumerable<TutorialStepData> tutorialStepDatas => steps.Select(static step => TutorialStepData.GetTutorialStepData(step)!);

    public static TutorialData? GetTutorialDataWithId(int id) => GameItemManager.GetGameItem<TutorialData>(TableName, id);
    public static bool IsTutorialCompleted(int id) => LegacyKeyValueStore.GetBool($"{Completed}{id}", false);
    public static void SetIsTutorialCompleted(int id, bool value) => LegacyKeyValueStore.SetBool($"{Completed}{id}", value);
}
