namespace Nelvora.Engine.Boards;

/// <summary>The strip of land around a hole that is wider than the land it is on, from its top down to the water.</summary>
public sealed record Brink(Paint Top, Paint Side, Paint Soil, Paint Earth, Paint Foam)
{
    public static readonly Brink Grass = new(Plain("AEE46A"), Plain("8CC94E"), Plain("DCA668"), Plain("B9824F"), Plain("F2FFFB"));

    private static Paint Plain(string hex) => Paint.Ground(Color.Hex(hex), GroundPattern.Plain);
}
