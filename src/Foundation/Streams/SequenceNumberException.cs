/// <summary>A packet arrived out of order.</summary>
public sealed class SequenceNumberException(string message, uint expectedSeqNumber, uint seqNumber)
    : NetworkStreamException($"Unexpected sequence number, got={seqNumber}, expected={expectedSeqNumber}. {message}");
