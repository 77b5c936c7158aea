namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>Which items and floors are ready for a level.</summary>
public interface ILevelContent
{
    bool IsAssetsValid(string id);
    bool HasSurfaceMaterial(string? surfaceMaterialId);
    string? GetRandomSurfaceMaterialId();
}
