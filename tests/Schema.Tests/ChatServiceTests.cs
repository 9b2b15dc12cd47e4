/*
 * Reads the chat services' options from their descriptor and pins the opcodes to 1 through 33 in
 * declaration order, so a call inserted in the middle or left unnumbered fails here.
 */
using Proto.Plinx;

public class ChatServiceTests
{
    [Fact]
    public void Calls_are_numbered_as_they_are_declared()
    {
        var calls = PlinxReflection.Descriptor.Services[0].Methods;
        var properties = calls.Select(c => c.GetOptions().GetExtension(SfExtensions.Method)).ToList();

        Assert.Equal(Enumerable.Range(1, 33), properties.Select(p => (int)p.Opcode));
        Assert.Equal(["Subscribe", "Unsubscribe"], calls.Where((_, i) => !properties[i].Yieldable).Select(c => c.Name));
        Assert.Equal(InterfaceType.Backend, PlinxReflection.Descriptor.Services[1].GetOptions().GetExtension(SfExtensions.Interface).Type);
    }
}
