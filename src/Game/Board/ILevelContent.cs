namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>The items and floors that are ready for a level.</summary>
public interface ILevelContent
{
    bool IsAssetsValid(string id);
    bool HasSurfaceMaterial(string? surfaceMaterialId);
    string? GetRandomSurfaceMaterialId();
}
