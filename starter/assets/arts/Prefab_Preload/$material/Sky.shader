name: Sky
properties:
  _Tint "0.16 0.44 0.8 1"
