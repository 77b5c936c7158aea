namespace Core.CommandNS;

/// <summary>A command that is executed at once and then dropped. The steps of the start use another interface.</summary>
public interface ICommand
{
    void Execute();
}
