namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Where a stage's picture lies.</summary>
public sealed record SaveThePiggyStageThumbnail(string Name, string Url);
