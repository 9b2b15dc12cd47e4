public interface IHasNotes
{
    Notes Notes { get; }
}
