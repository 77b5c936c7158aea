namespace Core.CommandNS;

/// <summary>Done at once and dropped. The steps of the start are another kind.</summary>
public interface ICommand
{
    void Execute();
}
