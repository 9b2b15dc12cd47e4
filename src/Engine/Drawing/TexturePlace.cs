namespace Brightoak.Engine;

/// <summary>Where a texture's pixels are on the device: fraction u of the texture is U0 + U * u of the page, and so for v.</summary>
internal record struct TexturePlace(int Id, byte Page, float U0, float V0, float U, float V);
