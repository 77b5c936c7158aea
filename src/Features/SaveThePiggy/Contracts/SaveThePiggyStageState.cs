using Nelvora.Engine;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

/// <summary>The phases of an attempt.</summary>
public enum GameState
{
    Idle = 0,
    Drawing = 1,
    Attack = 2,
    Win = 3,
    Lose = 4,
    End = 5,
}

public enum LoseReason
{
    AttackerHit = 0,
    HazardContact = 1,
    BlockerHit = 2,
    OutOfBounds = 3,
}

/// <summary>A finished line, in the units of the world.</summary>
public sealed record LineData(List<Vector2> Points, float Length, bool IsValid, Color Color);

/// <summary>The state that all parts of an attempt share. Lengths are in world units.</summary>
public sealed class SaveThePiggyStageState
{
    /// <summary>Seconds.</summary>
    public BindableProperty<float> TimeLeft { get; } = new();
    public BindableProperty<int> Stars { get; } = new() { Value = 3 };
    public BindableProperty<float> CurrentLineLength { get; } = new();
    public BindableProperty<GameState> CurrentState { get; } = new();

    public required SaveThePiggyStageData StageData { get; init; }
    public int LevelDuration { get; init; }

    /// <summary>Units of the world for one of the stage's own.</summary>
    public float NormalizationRatio { get; init; } = 1;
    public float HintLength { get; init; }
    public float GracePercentage { get; init; }
    public float MaxLineLength { get; init; }
    public LineData? DrawnLine { get; set; }

    /// <summary>The player has seen the hint in this attempt.</summary>
    public bool IsHintActive { get; set; }

    /// <summary>The lesson about drawing is shown; it belongs to this stage.</summary>
    public bool IsShowingTutorial { get; set; }
    public bool IsTutorialActive { get; init; }
    public List<SaveThePiggyPiggyView> PiggyViews { get; set; } = [];
    public List<SaveThePiggyAttackerView> AttackerViews { get; set; } = [];
    public List<List<SaveThePiggyAttackerView>> AttackerViewsByHive { get; set; } = [];

    public float ThreeStarsThreshold => HintLength * (1 + GracePercentage / 100);
    public float TwoStarsThreshold => HintLength * 2;
    public float RawCurrentLineLength => GetRawValue(CurrentLineLength.Value);
    public float RawHintLength => GetRawValue(HintLength);
    public float RawMaxLineLength => GetRawValue(MaxLineLength);

    /// <summary>Converts to the stage's own units.</summary>
    public float GetRawValue(float length) => SaveThePiggyPositionNormalizer.UnNormalizeLength(length, NormalizationRatio);

    public string LineToString() => $"Line Length: {RawCurrentLineLength}, Line Max Length: {RawMaxLineLength}, Hint Length: {RawHintLength}";
}
