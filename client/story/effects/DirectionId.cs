namespace KITRA.Adv;

/// <summary>The screen effects. Each has the template "Direction/" and its number.</summary>
public enum DirectionId { None, FadeIn, FadeOut, BlindIn, BlindOut, Flash_White, Flash_Red, Flash_Lightblue, Flash_Red_White, Overlay, Monochrome, Sepia, Noise, Cinema, Rain, HavyRain, Snow, HavySnow, Mist, Smoke_White, Smoke_Black, Flame, Slash, BgShake_H, BgShake_V, BgShake_Hartbeat, BgShake_Handshake, BgBlur, CharaShake_H, Video, EyeClosure, Particle, Spectral, SaturatedLineworkBlack, SaturatedLineworkWhite, Confetti, ContractCompleted, Magic }
