namespace Nelvora.Game.Screens;

/// <summary>A screen that the device's back key closes while it is in front.</summary>
public interface IClosedByBackKey
{
    void OnExitButtonDown();
}
