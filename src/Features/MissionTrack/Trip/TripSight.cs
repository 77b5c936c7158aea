namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>How far the duck has come, and what of the way is in sight. Heights are those above the way's beginning.</summary>
internal sealed record TripSight(ScrollView Scroll, BalloonDuck Duck)
{
    /// <summary>The duck hovers beside a cloud, so far below its middle.</summary>
    public const float DuckFeet = 84;

    /// <summary>The height above the screen's lower edge of the cloud from which the duck has come.</summary>
    public const float Ground = 700;

    /// <summary>A cloud must not lie lower, or its prize can't be taken.</summary>
    public const float LowestPrize = 560;

    /// <summary>The distance from the screen's upper edge. Above that is the treasure.</summary>
    public const float HighestPrize = 850;

    /// <summary>From where a place would stand in the middle of the screen.</summary>
    public const float Offset = CanvasRenderer.DesignHeight / 2 - Ground - CloudPlace.Pitch / 2;

    /// <summary>The height of the screen.</summary>
    public float Height => Placing.RectOf(Scroll).Size.Y;

    /// <summary>1 is the next cloud, as the duck sets out to it; 0 is the one beside it.</summary>
    public float CloudsAhead(float height) => (height - DuckFeet - Placing.RectOf(Duck).AnchoredPosition.Y) / CloudPlace.Pitch;

    /// <summary>Returns the distance from the screen's upper edge.</summary>
    public float DepthOf(float height) => Scroll.Content.Size.Y - height - Scroll.Y.Position;
}
