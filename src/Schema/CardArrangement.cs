using Proto.Math;

namespace Proto;

/// <summary>
/// The flat fields are the form in which an arrangement is kept among a component's own data:
/// place, angle and scale. They are no part of the message.
/// </summary>
public sealed partial class CardArrangement
{
    public float cardTrsX,
        cardTrsY,
        cardTrsA,
        cardTrsS = 1;
    public float imageTrsX,
        imageTrsY,
        imageTrsA,
        imageTrsS = 1;
    public float counterTrsX,
        counterTrsY,
        counterTrsA,
        counterTrsS = 1;

    public void OnBeforeSerialize()
    {
        Flatten(CardTrs, ref cardTrsX, ref cardTrsY, ref cardTrsA, out cardTrsS);
        Flatten(ImageTrs, ref imageTrsX, ref imageTrsY, ref imageTrsA, out imageTrsS);
        Flatten(CounterTrs, ref counterTrsX, ref counterTrsY, ref counterTrsA, out counterTrsS);
    }

    public void OnAfterDeserialize()
    {
        (CardTrs ??= new()).FromFloat(cardTrsX, cardTrsY, cardTrsA, cardTrsS);
        (ImageTrs ??= new()).FromFloat(imageTrsX, imageTrsY, imageTrsA, imageTrsS);
        (CounterTrs ??= new()).FromFloat(counterTrsX, counterTrsY, counterTrsA, counterTrsS);
    }

    private static void Flatten(Uniform2dTRS? trs, ref float x, ref float y, ref float angle, out float scale)
    {
        scale = 1;
        trs?.ToFloat(out x, out y, out angle, out scale);
    }
}
