/// <summary>A part of a stream came out of its turn.</summary>
public sealed class SequenceNumberException(string message, uint expectedSeqNumber, uint seqNumber)
    : NetworkStreamException($"Unexpected sequence number, got={seqNumber}, expected={expectedSeqNumber}. {message}");
