namespace ZQChannelLogger;

/// <summary>An object that can name itself in the lines it logs.</summary>
public interface ILogContextProvider
{
    string? ProvideLogContext();
}
